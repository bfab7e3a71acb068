/*
 * Sets up the approval of a project launch, gathering the team, costs, construction mode and
 * earlier choices into one record. Loading first fetches what the business key suffices for, then
 * the cost scheme, which needs the launch's customer. Out of these settleConstruction derives the
 * mode and the choices offered. The fields and form data work on the merged record alone.
 */
import type { WorkflowTaskInfo } from '@/api/approval'
import {
  apiCostConfigInfo,
  apiCostSchemeGetByCustomerId,
  ENTERED_BY_DESIGNER,
  type CostConfig,
  type CostScheme,
} from '@/api/contract'
import { apiProjectInfoGetProjectCostInfo } from '@/api/project'
import { apiUserSelectionRecordCurrentUserRecord } from '@/api/workflow'
import PackageWork from '@/components/business/site/package-work/index.vue'
import {
  CONSTRUCTION_MODES,
  launchChecks,
  launchFields,
  loadLaunch,
  PACKAGE,
  type Launch,
} from '@/composables/documents/launch'
import { groupByRole } from '@/composables/documents/team'
import { splitCodes } from '@/core/format'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'
import { defineAuditForm } from '../auditForm'

/** A refusal means that there are no such data; without any answer nobody may decide. */
async function answerOf<T>(call: Promise<ApiResponse<T>>) {
  const reply = await call
  // A rejected call is not caught here, so it fails the whole load; only a refusal becomes
  // undefined.
  return reply.status ? reply.data : undefined
}

/** Built as its costs were controlled, as an approver has said, or as the company always builds. */
function settleConstruction(known = '', possible: string[] = [], config?: CostConfig, scheme?: CostScheme | null) {
  // A scheme makes the company's configuration irrelevant. Otherwise whitespace is removed before
  // splitting, so "construction_package, construction_own" yields two clean codes.
  const usual = scheme ? [] : splitCodes(config?.constructionMode?.replace(/\s/g, ''))
  const offered = usual.length ? usual : possible
  // Unknown codes drop out here; if none is left, all modes are offered.
  const modes = CONSTRUCTION_MODES.filter(({ value }) => offered.includes(value))
  const construction = {
    modes: modes.length ? modes : CONSTRUCTION_MODES,
    isControlled: !!scheme,
    isSettled: !!scheme || usual.length === 1,
  }
  // The order of the returns is the precedence: the scheme first, then a single configured mode,
  // even over one that was chosen earlier.
  if (scheme) return { construction, constructionMode: scheme.constructionMode ?? '' }
  if (usual.length === 1) return { construction, constructionMode: usual[0]! }
  const isKnown = construction.modes.some(({ value }) => value === known)
  // A known mode is kept if it is still offered. Otherwise several configured modes suggest the
  // package, and none leaves the choice empty.
  return { construction, constructionMode: isKnown ? known : usual.length ? PACKAGE : '' }
}

/** Whom the approver has chosen for other projects. */
async function loadEarlier() {
  const records = await dataOf(apiUserSelectionRecordCurrentUserRecord({ businessType: 'PROJECT_REVIEW' }))
  // Records are brought into the shape of team members so that groupByRole can group them; no
  // records give no people.
  const people = (records ?? []).map(({ selectionType, valueList = [] }) => ({
    userType: selectionType,
    userList: valueList.map(({ businessId, businessName }) => ({
      userId: businessId,
      userName: businessName,
      postId: '',
    })),
  }))
  return groupByRole(people)
}

interface ApprovedLaunch extends Launch {
  /** The designer has entered what the packages of the quotation hold. */
  hasPackageWork: boolean
}

async function load({ businessKey }: WorkflowTaskInfo) {
  // These calls don't depend on each other and run together; one rejection rejects the load.
  const [{ data: launch }, costs, config, earlier] = await Promise.all([
    loadLaunch(businessKey),
    answerOf(apiProjectInfoGetProjectCostInfo(businessKey)),
    answerOf(apiCostConfigInfo()),
    loadEarlier(),
  ])
  const { customerId = '', constructionMode, team } = launch
  // Has to wait for the launch, which supplies the customer's id.
  const scheme = await answerOf(apiCostSchemeGetByCustomerId({ customerId }))
  const construction = settleConstruction(constructionMode, costs?.constructionModes, config, scheme)
  const hasPackageWork = !!config?.quotationSchemeModes?.includes(ENTERED_BY_DESIGNER)
  // The order matters: construction comes last of the spreads so that its settled mode replaces
  // the stored one. Absent costs spread to nothing.
  const data: ApprovedLaunch = { ...launch, ...costs, ...construction, team: { ...team, earlier }, hasPackageWork }
  return { status: true as const, data }
}

export const launchForm = defineAuditForm({
  codes: ['PROJECT_AUDIT_FORM_DEFAULT'],
  load,
  fields: (launch, context) => [
    ...launchFields(launch, context),
    launch.hasPackageWork && {
      is: 'part',
      label: '',
      component: PackageWork,
      props: { customerId: launch.customerId, readOnly: context.readOnly },
    },
  ],
  checks: (launch) => launchChecks(launch),
  // The price goes along only with the package mode; for another mode the spread of false adds no
  // property.
  formData: ({ id, name, customerAddress = '', constructionMode, costPackagePrice, team }) => ({
    id,
    name,
    customerAddress,
    constructionMode,
    memberList: team.groups,
    ...(constructionMode === PACKAGE && { packagePrice: costPackagePrice }),
  }),
})
