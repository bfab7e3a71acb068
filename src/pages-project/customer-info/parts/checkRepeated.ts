import { findRepeated } from '@/composables/customer/findRepeated'
import { askUser, showModalDialog } from '@/core/feedback'

const TITLE = '温馨提示'

/** Looks for customers who are on file with a phone number already, and answers whether another one may be filed. */
export async function checkRepeated(tel: string, forget: () => void) {
  const [found, mayRepeat] = await findRepeated(tel)
  if (!found) return false
  const { salesRepeat, otherSalesRepeat } = found
  if (!salesRepeat && !otherSalesRepeat) return true

  const fact = salesRepeat ? '当前客户已有档案' : '当前客户已被他人建档'
  if (!mayRepeat) {
    const content = `${fact}，请勿重复建档`
    showModalDialog({ title: TITLE, content, showCancel: false, complete: forget })
    return false
  }
  return askUser({ title: TITLE, content: `${fact}，是否继续建档？` })
}
