/*
 * Tells the stage of a contract from its stored fields: drafts and live ones must be electronic
 * and not ended, agreed changes approved.
 */
import type { CustomerContract } from '@/api/contract'

const ENDED = ['cancelled', 'invalid']

/** Signed online, or going to be. */
export const isElectronic = ({ electronicContract }: CustomerContract) => electronicContract === 1

/**
 * A missing sign status still allows a draft, whereas a live contract must have one.
 */
export const isDraft = (contract: CustomerContract) =>
  isElectronic(contract) && contract.draft === 1 && !ENDED.includes(contract.signStatus ?? '')

export const isLive = (contract: CustomerContract) =>
  isElectronic(contract) && !contract.draft && !!contract.signStatus && !ENDED.includes(contract.signStatus)

export const isAgreedChange = ({ contractChangeType, auditStatus = '' }: CustomerContract) =>
  !!contractChangeType && ['pass', 'auto_pass'].includes(auditStatus)
