/** The catalogues of the content service that pages read, in the trial and in the productive environment. */
export const CATALOGS = {
  shooting: { UAT: '994960581348524032', PRO: '987379424629727280' },
  /** The root of a tree. */
  encyclopedia: { UAT: '1000455937184239619', PRO: '1002655974144995360' },
  brand: { UAT: '994960581348524034', PRO: '987365672740040763' },
  showcase: { UAT: '994960581348524033', PRO: '987365672740040762' },
  praise: { UAT: '994960432245211137', PRO: '990219114709889110' },
  /** The root of a tree. */
  instructions: { UAT: '1072551509688786948', PRO: '1089600300187598927' },
  inspiration: { UAT: '994960581348524035', PRO: '993879762836758578' },
  localCase: { UAT: '994960581352718336', PRO: '993879784940740647' },
  countryCase: { UAT: '936976355118735363', PRO: '936976355118735363' },
  videos: { UAT: '894204219384045571', PRO: '899794068586156062' },
}
/** The way to the encyclopedia from the top of all catalogues, for searches of the whole tree. */
export const ENCYCLOPEDIA_PATH = {
  UAT: '0,300,994960581344329730,1000455937184239619',
  PRO: '0,300,987365672740040761,1002655974144995360',
}
export type Catalog = keyof typeof CATALOGS
