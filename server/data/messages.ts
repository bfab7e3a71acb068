import { collection } from '../database.ts'

export interface Message {
  id: string
  userId: string
  title: string
  content: string
  msgStatus: string
  msgTypeName: string
  /** What it is about, behind its kind. */
  businessId: string
  createDt: number
}

/** Everybody's messages. */
export const messages = collection('messages', (): Message[] => [])
