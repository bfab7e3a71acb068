/*
 * Produces the nodes of a plan from its template and puts them into the draft. On setup it starts
 * to look up the templates bound to the customer's quotation, and that answer decides which
 * templates may be chosen and which way a plan is computed. A site without a template then gets
 * the quotation's one suggested. Changes to demands or quantities lead back into make(), unless
 * work has begun or there is no plan yet.
 */
import { shallowRef } from 'vue'
import { apiCustomerDemandInfoByCustomerId } from '@/api/demand'
import type { ProjectTemplate } from '@/api/plan'
import { apiQuotationSchemeGetRequirementType, apiQuotationSchemeList } from '@/api/quotation'
import { ask } from '@/composables/page/serverCalls'
import { useBackToClose } from '@/composables/page/useBackToClose'
import { usePage } from '@/composables/page/usePage'
import { pick } from '@/composables/pickers/pick'
import { findBoundTemplates, planSources } from '@/composables/site/planSources'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { currentPage } from '@/core/navigation'
import { dayStart } from '@/core/plan/calendar'
import { lacksDelivery, planFromTemplate, scheduleTemplate } from '@/core/plan/generate'
import type { PlanDraft } from './usePlanDraft'

const ESTIMATED = 'est_const_period'

export const goOn = (content: string) => askUser({ title: '温馨提示', content, confirmText: '确认继续' })

/** Makes plans from templates. Those that come with the customer's quotation reckon with its quantities. */
export function usePlanMaking(plan: PlanDraft, templates: ProjectTemplate[]) {
  const page = usePage()
  const { id: projectId, customerId, constructionTemplateId } = plan.project
  // Null until the lookup has found something, and for a site without a customer.
  const bound = shallowRef<Awaited<ReturnType<typeof findBoundTemplates>>>(null)

  // Without an argument it judges the plan's current template.
  const isBound = (template = plan.template) => !!template && !!bound.value?.templateIds.includes(template.id)

  /** The quotation's own template, once a plan can be made from it. */
  async function ownTemplate() {
    // Only the first bound template counts, and only if it is among those on offer. Being found
    // implies a customerId, since the lookup is skipped without one.
    const own = templates.find(({ id }) => id === bound.value?.templateIds[0])
    const goods = own && (await planSources.productionOrder(own.id, customerId!))
    return lacksDelivery(goods) ? undefined : own
  }

  async function learnBound() {
    if (customerId) bound.value = await findBoundTemplates(customerId)
  }
  // Kept as a promise, so that later callers wait for the running lookup instead of starting their
  // own.
  let learning = learnBound()

  /** Asks again unless something was found: the network may have been down. */
  async function knowBound() {
    await learning
    if (!bound.value) await (learning = learnBound())
  }

  async function choose(template: ProjectTemplate) {
    await withOverlay(knowBound)
    // An estimating template is accepted only when bound to the quotation. Otherwise the
    // quotation's own takes its place, or none if that can't be used yet.
    const isOffered = template.category !== ESTIMATED || isBound(template)
    plan.useTemplate(isOffered ? template : await withOverlay(ownTemplate))
    if (!isOffered) showToast('若要选择工期预估模版，只能选择项目套餐绑定的模版')
  }

  async function planFrom(template: ProjectTemplate, start: number) {
    const order = { template, base: dayStart(start), calendar: plan.calendar, projectId }
    // Must come before isBound, which would answer false while the lookup is still running.
    await knowBound()
    if (!isBound(template)) return planFromTemplate(order, planSources)
    const { requirementType } = bound.value!
    return scheduleTemplate({ ...order, customerId, requirementType }, planSources)
  }

  /** There is much to ask the server: "back" gives it up. */
  const giveUp = shallowRef<() => void>()
  useBackToClose(
    () => !!giveUp.value,
    () => giveUp.value?.(),
  )

  /** What was there stays until the new plan is made. */
  async function make() {
    const { template, start } = plan
    if (!template || !start) return showToast('请先选择所有的模板信息')
    // Going back resolves this with null and so wins the race. The requests go on, but their
    // result is ignored.
    const givenUp = new Promise<null>((resolve) => (giveUp.value = () => resolve(null)))
    const made = await withOverlay(() => Promise.race([planFrom(template, start), givenUp]), '正在生成任务..')
    // From here on "back" is no longer caught.
    giveUp.value = undefined
    if (!made) return
    // An empty result doesn't replace the plan either.
    if (!made.length) return showToast('该施工模板没有任务，请选择其他施工模板')
    plan.nodes = made
  }

  // Also tells the opened page, through params(), whether saving there will lead to a new plan.
  const willRemake = () => !plan.isStarted && plan.nodes.length > 0
  const remake = () => (willRemake() ? make() : undefined)
  const params = () => ({ customerId, projectPlanEnter: String(willRemake()) })

  async function editDemands() {
    const query = { customerId }
    const requirement = await ask(() => apiQuotationSchemeGetRequirementType(query))
    const schemes = requirement?.data && (await ask(() => apiQuotationSchemeList(query)))
    if (!schemes) return
    // Only the quotation marked as confirmed is used, and without one there is nothing to edit.
    const final = schemes.data?.find(({ isConfirmVersion }) => isConfirmVersion)
    if (!final) return showToast('不存在有工期预估的施工模板的预算报价设为终稿的数据')
    if (plan.isStarted && !(await goOn('项目已开工，修改客户需求也不会重新计算施工计划'))) return
    const quotation = { quotationSchemeId: final.id, quotationSchemeName: final.schemeName, type: requirement.data }
    // The plan is made again only if the form was left with a result.
    if (await pick('projectInit', 'customer-info-demand', { ...params(), ...quotation })) await remake()
  }

  async function editQuantities() {
    if (plan.isStarted && !(await goOn('项目已开工，修改客户的施工个性化需求也不会重新计算施工计划'))) return
    const route = 'project-plan-edit-personalized-construction'
    if (await pick('personalized-construction-demand-update', route, params())) await remake()
  }

  /** A site without a template gets that of the quotation, which needs to know what the customer wants. */
  async function suggestTemplate() {
    await learning
    const own = !constructionTemplateId && (await ownTemplate())
    // The user may have chosen a template during the requests above, and that choice stands.
    if (!own || plan.template || !bound.value) return
    plan.useTemplate(own)
    const demand = await apiCustomerDemandInfoByCustomerId({ id: customerId }).catch(() => null)
    // A failed request counts as known, so the form opens only when the server really reports
    // another requirement type.
    const isKnown = !demand?.status || demand.data?.requirementType === bound.value.requirementType
    // The answer may come after the user has moved on, and the form must not open over another
    // page.
    if (!isKnown && currentPage() === page) await editDemands()
  }
  void suggestTemplate()

  return { isBound, choose, make, editDemands, editQuantities }
}

export type PlanMaking = ReturnType<typeof usePlanMaking>
