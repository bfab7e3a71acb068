/*
 * Builds the form of a fund request from the request itself, the mode and the facts loaded for it.
 * The type decides which fields appear: settlement, expense, wage type or material. Each entry of
 * `reqfundDetailList` gets its own fields through `lineFields`, while edits in the list go to
 * `facts.follow`. Nothing is stored here, so the fields have to be built anew when the request or
 * the facts change.
 */
import type { ReqfundDetail } from '@/api/reqfund'
import type { KitOption } from '@/core/kit'
import type { DocFields, FieldContext } from '../forms/docFields'
import { hasExpense, hasSettlement, isWages, materialOf, type FundRequest } from '../money/fundRequest'
import type { ReqfundFacts } from '../money/useReqfund'

/** The options, and with them what has been chosen: it may be no longer among them. */
const withChosen = (options: KitOption<string>[], value?: string, label = value) =>
  value && !options.some((option) => option.value === value) ? [{ value, label: label! }, ...options] : options

/**
 * Read-only lines that can be copied; they are added under a payee only if `showsAccounts` is set
 * and the line has a `userId`.
 */
const accountsOf = ({ bankCardNumber, openingBank, alipayNo }: ReqfundDetail): DocFields<ReqfundDetail> => [
  { is: 'line', label: '银行卡卡号', value: bankCardNumber, copies: true },
  { is: 'line', label: '开户支行信息', value: openingBank, copies: true },
  { is: 'line', label: '支付宝账号', value: alipayNo, copies: true },
]

/**
 * Conditions leave `false` in the lists in place of a field, so code that walks through the result
 * must skip such entries.
 */
export function fundRequestFields(
  doc: FundRequest,
  { mode, readOnly, showsAccounts }: Pick<FieldContext, 'mode'> & { readOnly?: boolean; showsAccounts?: boolean },
  facts: ReqfundFacts,
): DocFields<FundRequest> {
  const { type } = doc
  const material = materialOf(type)
  const isApproved = mode === 'approve'

  // Gives one of three results. With tasks on offer it is a picker, unless the form is read-only
  // and names are stored; otherwise stored names are shown as plain text, and without names there
  // is no field at all.
  const tasksOf = (line: ReqfundDetail): DocFields<ReqfundDetail>[number] =>
    facts.tasks.length && !(readOnly && line.workTaskNames)
      ? {
          is: 'several',
          label: '施工任务',
          key: 'workTaskIds',
          sheet: '选择施工任务',
          // What was chosen before may be no longer offered.
          placeholder: line.workTaskNames || (isApproved ? '请选择（非必填）' : '请选择'),
          options: facts.tasks,
        }
      : !!line.workTaskNames && { is: 'line', label: '施工任务', value: line.workTaskNames }

  // Only wages add the line's number, since they are told apart by it: num 2 gives
  // `请选择工资类型（劳务工资2）`, while another type gives just `请输入金额`.
  const missing = (what: string, { num }: ReqfundDetail) => `请${what}${isWages(type) ? `（劳务工资${num}）` : ''}`

  // Tasks are asked for on the first wage line only, through `!index`. Wage types and categories
  // go through `withChosen`, so a stored choice that is no longer offered keeps its label.
  const lineFields = (line: ReqfundDetail, index: number): DocFields<ReqfundDetail> => [
    isWages(type) && {
      is: 'choice',
      label: '工资类型',
      required: missing('选择工资类型', line),
      key: 'workerType',
      options: withChosen(facts.wageTypes, line.workerType, line.workerTypeName2 || line.workerTypeName),
    },
    isWages(type) && !index && tasksOf(line),
    !!material && {
      is: 'choice',
      label: `${material.name}类别`,
      required: `请选择${material.name}类型`,
      key: 'materialBaseDataId',
      options: withChosen(facts.categories, line.materialBaseDataId, line.materialBaseDataName),
    },
    {
      is: 'number',
      label: '请款金额',
      required: missing('输入金额', line),
      key: 'requestMoney',
      unit: '元',
      placeholder: '请输入',
      max: 10,
      hint: facts.hintOf(index),
      left: facts.onReqfundAmountBlur,
    },
    {
      is: 'pick',
      label: '打款对象',
      required: missing('选择打款对象', line),
      text: line.userName,
      code: line.userId,
      // Passes on this very line, so that the choice of a payee concerns it and not its
      // neighbours.
      pick: () => facts.choosePayee(line),
    },
    ...(showsAccounts && line.userId ? accountsOf(line) : []),
  ]

  // The type decides which other fields exist, so it can be changed only while the request is new.
  const kind: DocFields<FundRequest>[number] = {
    is: 'choice',
    label: '请款类型',
    required: true,
    key: 'type',
    options: facts.types,
    disabled: mode !== 'new',
  }
  // A guided request locks this choice only once it has a value; locked while empty, the required
  // field could never be filled in.
  const settlement: DocFields<FundRequest>[number] = hasSettlement(type) && {
    is: 'radio',
    label: '结算类型',
    required: true,
    key: 'settlementType',
    options: facts.settlementTypes,
    disabled: facts.isGuided && !!doc.settlementType,
  }
  // Has no `required`, so a request can go without an expense.
  const expense: DocFields<FundRequest>[number] = hasExpense(type) && {
    is: 'choice',
    label: '综合项目',
    key: 'schemeComprehensiveId',
    options: withChosen(facts.expenses, doc.schemeComprehensiveId, doc.schemeComprehensiveName),
    help: '综合项目数据来源于项目成控表。（该请款会用于项目利润表计算）',
  }
  // Approvers see the kind first, others the settlement type first. Lines get a heading only when
  // there are several: two lines are headed `劳务工资1` and `劳务工资2`, a single one has none.
  return [
    ...(isApproved ? [kind, expense, settlement] : [settlement, kind, expense]),
    {
      is: 'list',
      key: 'reqfundDetailList',
      heading: doc.reqfundDetailList.length > 1 ? (_, index) => `劳务工资${index + 1}` : undefined,
      fields: lineFields,
      onEdit: facts.follow,
    },
    {
      is: 'text',
      label: '请款说明',
      key: 'remark',
      max: 1000,
      placeholder: isApproved ? '请输入请款说明' : '输入具体请款说明，财务审核通过后请等待出纳打款',
    },
    { is: 'files', label: '附件', key: 'attachmentList', accept: 'all', size: 30 },
    { is: 'files', label: '图片', key: 'picAttachmentList' },
  ]
}
