/*
 * Gathers what a fund request is measured against and what can be chosen for it, and asks again as
 * the request changes. Each question is a getter handed to useAnswer, falsy while something it
 * needs is missing. Answers feed further questions: the scheme's id leads to the expenses, and the
 * first line's work leads to tasks and costs. Two kinds of edits need a call from the form: follow
 * after a code has changed, and onReqfundAmountBlur after an amount was typed. Option lists from
 * the dictionary stay empty until loadEnumerations has run.
 */
import { computed, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { apiCostSchemeGetByCustomerId } from '@/api/contract'
import type { EnumItem } from '@/api/dictionary'
import { apiMaterialBaseDataSelectPage } from '@/api/material'
import { apiProjectInfoInfoBycustomerid, apiProjectMemberList } from '@/api/project'
import {
  apiCostSchemeGuidanceGetByCustomerId,
  apiCostSchemeInitComprehensiveList,
  apiReqfundReqfundCostInfo,
  apiReqfundWorkerCost,
  apiReqfundWorkTaskOptions,
  type ReqfundDetail,
  type ReqfundWorkerCost,
} from '@/api/reqfund'
import { workTypeName } from '@/api/workTypes'
import { withOverlay } from '@/core/feedback'
import { formatDecimal, splitCodes } from '@/core/format'
import { allOf, asList } from '@/core/reply'
import { useAppStore } from '@/stores/appState'
import { useAnswer } from '../page/useAnswer'
import { pick } from '../pickers/pick'
import {
  CONTROL_PRICE,
  hasExpense,
  isWages,
  LADDER,
  materialOf,
  payeeOf,
  wageLabel,
  type FundRequest,
} from './fundRequest'

/**
 * The order matters: optionsOf reads the first two by index, settlementTypes the third.
 */
const ENUMERATIONS = ['ReqfundTypeEnum', 'PersonTypeEnum', 'ReqfundSettlementTypeEnum']
/**
 * The one trade code for which costName keeps the name given with the line.
 */
const MANAGEMENT_FEE = 'guanlifei'

const toOption = ({ id, name }: { id: string; name: string }) => ({ value: id, label: name })

/**
 * Besides the picker for payees, isApproved decides in which form costQuery sends the chosen
 * tasks.
 */
interface ReqfundOptions {
  /** The request lies before its approvers, who may pay anybody in the company. */
  isApproved?: boolean
  /** Called when the user has left an amount. */
  onAmount?: () => unknown
}

/**
 * What a request for funds stands against: the site's cost control, the tasks and materials it can be for, and the
 * team that can be paid. It follows the request, whoever edits it.
 */
export function useReqfund(request: Ref<FundRequest | undefined>, { isApproved, onAmount }: ReqfundOptions = {}) {
  const store = useAppStore()
  // Starts with three empty lists, so that reading by index works before anything is loaded.
  const enumerations = shallowRef<EnumItem[][]>([[], [], []])
  // Values become strings, as type() is compared with strings: value 6 with desc '工人请款' gives {
  // value: '6', label: '工人请款' }.
  const optionsOf = (index: number) =>
    computed(() => enumerations.value[index]!.map(({ value, desc }) => ({ value: String(value), label: desc })))
  const [types, wageTypes] = [optionsOf(0), optionsOf(1)]

  async function loadEnumerations() {
    // Promise.all keeps the order of the names, and if one fails none of the lists is replaced.
    enumerations.value = await Promise.all(ENUMERATIONS.map((name) => store.getDictEnums(name)))
  }

  const customer = () => {
    const customerId = request.value?.customerId
    return customerId ? { customerId } : null
  }
  /** A stored request doesn't count among the earlier ones. */
  const reqfundId = () => request.value?.id || undefined
  const type = () => request.value?.type ?? ''
  const lines = () => request.value?.reqfundDetailList ?? []

  const scheme = useAnswer(customer, apiCostSchemeGetByCustomerId)
  const guidance = useAnswer(customer, apiCostSchemeGuidanceGetByCustomerId)
  const team = useAnswer(customer, apiProjectMemberList)
  // Asked only where the request doesn't bring its project along; constructionMode reads whichever
  // is there.
  const site = useAnswer(() => !request.value?.project && customer(), apiProjectInfoInfoBycustomerid)
  const constructionMode = () => (request.value?.project ?? site.data)?.constructionMode

  const expenses = useAnswer(() => hasExpense(type()) && scheme.data?.id, apiCostSchemeInitComprehensiveList)
  const categories = useAnswer(
    () => materialOf(type())?.kind,
    (kind) => apiMaterialBaseDataSelectPage({ type: kind, orgType: 'group', pageNum: 1, pageSize: 1000 }),
  )

  /** What the first line is for, as the cost control calls it. */
  function workType() {
    // The first line speaks for the whole request here, as it does for the chosen tasks and the
    // amount in costQuery.
    const [line] = lines()
    if (!line) return ''
    return isWages(type())
      ? wageLabel(line, wageTypes.value)
      : ((materialOf(type()) && line.materialBaseDataName) ?? '')
  }

  // Tasks are asked for by the label of the work, not by its code.
  const tasks = useAnswer(
    () => isWages(type()) && workType() && { ...customer()!, workType: workType(), reqfundId: reqfundId() },
    apiReqfundWorkTaskOptions,
  )
  const chosenTasks = () => lines()[0]?.workTaskIds ?? ''

  /** As they stood when the user last left one. */
  const amounts = shallowRef<ReqfundDetail['requestMoney'][]>([])
  const takeAmounts = () => (amounts.value = lines().map(({ requestMoney }) => requestMoney))
  // Not a deep watch: a new list of lines is taken over at once, while typing in a line changes
  // nothing until the user leaves the field.
  watch(() => request.value?.reqfundDetailList, takeAmounts, { immediate: true })

  function onReqfundAmountBlur() {
    // Comes before onAmount, so that a callback using costQuery already gets the new amount.
    takeAmounts()
    onAmount?.()
  }

  // Tasks '3,4' go out as the string '3,4' when isApproved is set, with undefined for none, and
  // otherwise as a list. An empty amount counts as 0.
  const costQuery = () => {
    const ids = splitCodes(chosenTasks())
    return {
      ...customer()!,
      reqfundType: type(),
      workType: workType(),
      settlementType: request.value?.settlementType ?? '',
      currentReqAmount: amounts.value[0] || 0,
      workTaskIds: isApproved ? ids.join() || undefined : ids,
      reqfundId: reqfundId(),
    }
  }
  const costs = useAnswer(() => customer() && costQuery(), apiReqfundReqfundCostInfo, {
    // Names the subject of an answer: while it stays the same, the old figures remain visible
    // during a new question. Amount and tasks are therefore left out. For a LADDER scheme settled
    // by 'mode_package' the customer alone is the subject, so the figures also outlast a change of
    // work.
    about({ customerId, reqfundType, workType, settlementType }) {
      const isWhole = scheme.data?.packageMode === LADDER && settlementType === 'mode_package'
      return isWhole ? customerId : [customerId, reqfundType, workType, settlementType]
    },
  })

  /** What each line is compared with; wages are, once it is known for which work. */
  const workerCosts = useAnswer(
    () =>
      customer() &&
      lines().map(({ workerType, materialBaseDataId }) => ({
        ...customer()!,
        type: type(),
        workType: (isWages(type()) ? workerType : materialBaseDataId) ?? '',
        settlementType: type() === '2' ? 'mode_package' : type() === '5' ? null : (request.value!.settlementType ?? ''),
        reqfundId: reqfundId(),
      })),
    (queries) =>
      allOf<ReqfundWorkerCost>(
        queries.map(async (query) =>
          isWages(query.type) && !query.workType ? { status: true, data: {} } : apiReqfundWorkerCost(query),
        ),
      ),
  )
  // Costs are matched to lines by position; undefined means not known, whereas a wage line without
  // work has an empty object.
  const costOf = (index: number) => workerCosts.data?.[index]

  const costName = ({ workerType = '', workerTypeName = '' }: ReqfundDetail) =>
    workerType === MANAGEMENT_FEE ? workerTypeName : workTypeName(workerType, constructionMode())

  // A cost of 900 with a history of 5 reads '泥瓦工成控值：900，历史请款：¥ 5'. Without costMoney or a trade
  // the first part drops out; a known cost without history shows 0, an unknown one '-'.
  function hintOf(index: number) {
    const line = lines()[index]
    const cost = costOf(index)
    const granted = line?.workerType && cost?.costMoney ? `${costName(line)}成控值：${cost.costMoney}，` : ''
    return `${granted}历史请款：¥ ${cost ? (cost.historyMoney ?? 0) : '-'}`
  }

  /** The names that go with a code. */
  function follow(line: ReqfundDetail, field: keyof ReqfundDetail) {
    if (field === 'workerType') {
      const workerTypeName2 = wageLabel(line, wageTypes.value)
      // The fresh label is passed in because costName returns it unchanged for the management fee;
      // the line itself still holds the former name.
      const workerTypeName = costName({ ...line, workerTypeName: workerTypeName2 })
      Object.assign(line, { workerTypeName2, workerTypeName, workTaskIds: '', workTaskNames: '' })
    }
    if (field === 'workTaskIds') {
      const ids = splitCodes(line.workTaskIds)
      // Names follow the order of the task list, not that of the ids, and ids the list doesn't
      // contain yield no name.
      const names = asList(tasks.data).flatMap(({ taskId, taskName }) => (ids.includes(taskId) ? taskName : []))
      line.workTaskNames = names.join('、')
    }
    if (field === 'materialBaseDataId') {
      const category = categories.data?.records?.find(({ id }) => id === line.materialBaseDataId)
      line.materialBaseDataName = category?.name
    }
  }

  // Removed members count as strangers in choosePayee as well.
  const members = computed(() => asList(team.data).filter(({ deleted }) => !deleted))

  /** Money goes to the accounts that the team's list knows; whoever isn't on it has none here. */
  async function choosePayee(line: ReqfundDetail) {
    const { customerId } = request.value!
    const ofTeam = { title: '选择团队人员', customerId, selectedIds: line.userId }
    const route = isApproved ? 'user-select' : 'select-team-member'
    const params = { selectType: 'single', ...(!isApproved && ofTeam) }
    const [person] = (await pick('refresh_select_user_list', route, params)) ?? []
    // Leaving the picker without a choice keeps the former payee.
    if (!person) return
    // The team may not have arrived yet or may have failed to load. An empty list counts as loaded
    // and isn't asked for again.
    if (!team.data) await withOverlay(team.load)
    const known = members.value.find(({ userId }) => userId === person.id) ?? person
    // Name and accounts are replaced together, so that none of the former payee's accounts stays
    // with the new one.
    Object.assign(line, payeeOf(person.id, person.name, known))
  }

  /** Holds for the site, whatever its costs are asked for. */
  const isRestricted = ref(false)
  watch(
    () => costs.data,
    (known) => {
      // While costs are unknown the last finding stands, so settlement types don't flicker between
      // enabled and disabled during a new question.
      if (known) isRestricted.value = ![undefined, '', CONTROL_PRICE].includes(known.personalizedConstruction)
    },
  )

  // reactive unwraps the computed values, so users read facts.tasks without .value; destructuring
  // them would cut them off from later changes. In settlementTypes the name is what gets stored
  // ('mode_own'), while the value ('construction_own') is looked up in the scheme.
  return reactive({
    loadEnumerations,
    scheme,
    costs,
    costQuery,
    members,
    types,
    wageTypes,
    settlementTypes: computed(() =>
      enumerations.value[2]!.map(({ name, value, desc }) => ({
        value: name,
        label: desc,
        disabled: isRestricted.value && !scheme.data?.constructionMode?.includes(String(value)),
      })),
    ),
    /** The company has settled it. */
    isGuided: computed(() => !!guidance.data?.isGuidance),
    expenses: computed(() => asList(expenses.data).map(toOption)),
    categories: computed(() => asList(categories.data?.records).map(toOption)),
    tasks: computed(() =>
      asList(tasks.data).map(({ taskId, taskName, hasReqfund, costMoney }) => ({
        value: taskId,
        label: taskName,
        disabled: hasReqfund,
        note: hasReqfund ? '已请款' : costMoney ? `成控 ¥${formatDecimal(costMoney)}` : '',
      })),
    ),
    workType,
    costOf,
    hintOf,
    follow,
    choosePayee,
    onReqfundAmountBlur,
  })
}

export type ReqfundFacts = ReturnType<typeof useReqfund>
