import { announcer } from '../page/appEvents'

/** Lets all pages know that show such orders: one was made, changed or placed, signed for, sent back, or has gone. */
export const announceChange = announcer({
  picking: ['updateBlankingRecords'],
  sale: ['update-main-material-edit'],
})
