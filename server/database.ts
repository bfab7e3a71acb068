import { companies, type Company } from './data/companies.ts'
import { Random } from './random.ts'

const DAY_MS = 86_400_000

/** The records of one company, the same at every start, with dates relative to today. */
export class Database {
  readonly company: Company
  /** What all companies share. */
  readonly group: Group
  /** By the names of their collections. */
  readonly records = new Map<string, unknown>()
  private readonly midnight = new Date().setHours(0, 0, 0, 0)
  private hasBegun = false
  private lastId = 900_000

  constructor(company: Company, group: Group) {
    // A copy, because a company may be bound or renamed while the service runs.
    this.company = { ...company }
    this.group = group
  }

  /** The id of a record that is saved now. */
  newId() {
    return `${this.company.id}${++this.lastId}`
  }

  /** Fills in all that the company begins with before anybody changes something: what is saved later has no past. */
  begin() {
    if (this.hasBegun) return
    this.hasBegun = true
    beginnings.forEach((fill) => fill(this))
  }

  /** A moment so many days from today, in milliseconds. */
  day(days: number, hour = 0, minute = 0) {
    return this.midnight + days * DAY_MS + (hour * 60 + minute) * 60_000
  }
}

const beginnings = new Set<(db: Database) => unknown>()

/** For what a company begins with besides its collections. */
export const atBeginning = (fill: (db: Database) => unknown) => void beginnings.add(fill)

/** Declares a collection of records: `const visits = collection('visits', (db, random) => […])`, read with `visits(db)`. */
export function collection<T>(name: string, fill: (db: Database, random: Random) => T) {
  const read = (db: Database) => {
    db.begin()
    if (!db.records.has(name)) db.records.set(name, fill(db, new Random(`${db.company.id} ${name}`)))
    return db.records.get(name) as T
  }
  atBeginning(read)
  return read
}

export interface Session {
  db: Database
  userId: string
}

/** A file of the object storage. */
export interface StoredFile {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

/** Everything the service remembers. */
export class Group {
  readonly databases: Database[]
  /** Open sessions by token. */
  readonly sessions = new Map<string, Session>()
  /** Temporary keys of the object storage, by their ids. */
  readonly storageKeys = new Map<string, { accessSecret: string; securityToken: string }>()
  /** Uploaded files by object key. */
  readonly files = new Map<string, StoredFile>()
  /** The latest records of the event collector. */
  readonly events: object[] = []
  /** When each phone number was last sent a code. */
  readonly smsCodes = new Map<string, number>()
  /** Phone numbers that are choosing among their companies, by the code of that choice. */
  readonly tenantChoices = new Map<string, string>()
  /** What short links and mini-program codes stand for. */
  readonly codes = new Map<string, string>()
  /** Authorisations of KOVA malls that wait for a company to be bound. */
  readonly mallTokens = new Set<string>()
  /** Signs requests for SMS codes. */
  readonly messageKey: string

  constructor(messageKey: string) {
    this.messageKey = messageKey
    this.databases = companies.map((company) => new Database(company, this))
  }
}
