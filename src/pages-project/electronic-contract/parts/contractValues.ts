import type { ContractTemplate, ContractTemplateField } from '@/api/electronicContract'
import type { TenantInfo } from '@/api/session'
import { isMasked } from '@/composables/record/revealPhone'
import { dayjs, formatDate } from '@/core/date'
import { amountOf } from '@/core/money'
import { withoutNulls } from '@/core/reply'
import { toChineseCapitalAmount } from './capitalAmount'
import { planCellOf, readPlaces, type ParameterGroup, type TemplatePlanRow } from './template'

/** With whom the contract is made, as the page that opens the wizard names them. */
export interface ContractCustomer {
  customerId: string
  customerName: string
  customerTel: string
  projectAddress: string
}

/** What stands in the contract, by the codes of its template: texts, and days by their first moment. */
export type ContractValues = Partial<Record<string, string | number>>

/** What the contract comes to, in whole cents. */
export interface ContractAmounts {
  contractAmount: number
  discountAmount: number
  receivableAmount: number
}

/** What the system knows of the customer and the company. */
export function knownValues(customer: ContractCustomer, tenant: TenantInfo): ContractValues {
  const { customerName, customerTel, projectAddress } = customer
  const { businessLicenseCode, legalPersonName, thirdCorpName, thirdCorpAddress, thirdBusinessLicenseCode } = tenant
  const { address: corpAddress, corpName, corpTel, thirdKahunaName, houseArea, planDuration } = tenant
  return {
    ...{ customerName, customerTel, projectAddress, corpName, corpAddress, corpTel, businessLicenseCode },
    ...{ legalPersonName, thirdCorpName, thirdCorpAddress, thirdBusinessLicenseCode, thirdKahunaName },
    ...{ houseArea, planDuration },
  }
}

/** Whoever has opened the wizard may not have known the customer: then it is who stands in the contract. */
export function customerIn(values: ContractValues, customer: ContractCustomer): ContractCustomer {
  const written = (code: 'customerName' | 'customerTel' | 'projectAddress') =>
    customer[code] || String(values[code] ?? '')
  return {
    customerId: customer.customerId,
    customerName: written('customerName'),
    customerTel: written('customerTel'),
    projectAddress: written('projectAddress'),
  }
}

/** An instalment with what it comes to. */
export interface CountedPlanRow extends TemplatePlanRow {
  amount: number
}

export const planNumText = ({ planNumName, index }: TemplatePlanRow) => planNumName || `第${index + 1}次付款`

function planCell(rows: CountedPlanRow[], { key, index }: NonNullable<ReturnType<typeof planCellOf>>) {
  const row = rows.find((entry) => entry.index === index)
  if (!row) return ''
  if (key === 'planNum') return planNumText(row)
  return key === 'receiptNode' || key === 'receiptRatio' ? row[key] : String(row.amount)
}

function dayIn(format: string, day: string) {
  const [year = '', month = '', date = ''] = day.split('-')
  const parts: Partial<Record<string, string>> = { year, month: month.replace(/^0/, ''), day: date.replace(/^0/, '') }
  return parts[format] ?? day
}

function printed({ code, type, format = '' }: ContractTemplateField, values: ContractValues) {
  const value = values[code!] ?? ''
  if (type === 'date') return dayIn(format, formatDate(value))
  if (type !== 'money') return String(value)
  if (format === 'capital') return toChineseCapitalAmount(value)
  return value === '' ? '' : amountOf(value).round(2).toFixed()
}

/** The template's places with the contract's values, as the server prints them. What can't be read goes out as it came. */
export function buildJsonContent(template: ContractTemplate, values: ContractValues, rows: CountedPlanRow[]) {
  const { jsonContent = '' } = template
  const places = readPlaces(jsonContent)
  if (!places) return String(jsonContent)
  const filled = places.map((place) => {
    if (!place?.code) return place
    const cell = planCellOf(withoutNulls(place))
    if (!cell && place.code === 'planList') return place
    return { ...place, value: cell ? planCell(rows, cell) : printed(withoutNulls(place), values) }
  })
  return JSON.stringify(filled)
}

/** What the contract can't do without and is not there; it may be free of a discount, but not of a price. */
export const missingParameter = (groups: ParameterGroup[], values: ContractValues) =>
  groups
    .flatMap(({ fields }) => fields)
    .filter(({ disabled }) => !disabled)
    .find(({ code, type, required }) => {
      const value = String(values[code] ?? '').trim()
      // Printed as it is, nobody could call it.
      if (code === 'customerTel' && isMasked(value)) return true
      return required && (!value || (type === 'money' && code !== 'discountAmount' && amountOf(value).eq(0)))
    })

/** A value is read where it says most; a day may only be there in parts. */
function storedValue(places: ContractTemplateField[]) {
  const written = (form?: string) => places.find(({ format }) => (format || undefined) === form)?.value
  const [{ type, value }] = places as [ContractTemplateField]
  if (type === 'money') return written('number')
  if (type !== 'date') return written() ?? value
  const day = written('full') || ['year', 'month', 'day'].map(written).join('-')
  const moment = dayjs(formatDate(day)).valueOf()
  return moment || undefined
}

/** What had been filled in when the contract was stored. */
export function readStoredValues(jsonContent?: string): ContractValues {
  const places = withoutNulls(readPlaces(jsonContent) ?? []).filter(
    ({ code, type, __privateFields__ }) => code && code !== 'planList' && type !== 'customFields' && !__privateFields__,
  )
  const codes = [...new Set(places.map(({ code }) => code!))]
  return Object.fromEntries(codes.map((code) => [code, storedValue(places.filter((place) => place.code === code))]))
}
