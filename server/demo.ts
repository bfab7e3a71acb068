/** What tests and pages under work begin with: accounts and records of the demonstration company. */

export const PROJECT_MANAGER = '13800000001'
export const MANAGER = '13800000002'
export const GUIDE = '13800000003'
export const NEWCOMER = '13800000004'
export const PASSWORD = 'Home2027'
export const SMS_CODE = '246810'

/** Under construction, served by the project manager; the masonry work is next to be accepted. */
export const SITE = '100130080'
/** Served by the project manager too, with more than a page of every kind of record. */
export const BUSY_SITE = '100130089'
/** Served by the project manager, waits to start and has no construction plan yet. */
export const UNPLANNED_SITE = '100130061'
/** Stopped, and free to go on. */
export const STOPPED_SITE = '100130082'
