import { apiProjectInfoInfo, type ProjectCostInfo, type ProjectInfo } from '@/api/project'
import type { KitOption } from '@/core/kit'
import { dataOf } from '@/core/reply'
import type { DocFields, FieldContext } from '../forms/docFields'
import type { Check } from '../forms/useSubmit'
import { loadTeam, teamFields, type Team } from './team'

export const PACKAGE = 'construction_package'

export const CONSTRUCTION_MODES: KitOption<string>[] = [
  { label: '发包', value: PACKAGE },
  { label: '自营', value: 'construction_own' },
]

/** How the project is to be built, which its approvers settle. */
export interface Construction {
  modes: KitOption<string>[]
  /** The costs have been controlled for this way of building. */
  isControlled: boolean
  isSettled: boolean
}

/** A customer's project on the way to becoming a site. */
export interface Launch
  extends Partial<ProjectInfo>, Pick<ProjectCostInfo, 'costPackagePrice' | 'decorationTotalAmount'> {
  /** The estate. */
  buildingName?: string
  team: Team
  construction?: Construction
}

export async function loadLaunch(id: string) {
  const project = await dataOf(apiProjectInfoInfo(id))
  if (!project) throw new Error('The project could not be loaded')
  const data: Launch = { ...project, team: await loadTeam(project.customerId) }
  return { status: true as const, data }
}

function constructionFields(launch: Launch, { modes, isControlled, isSettled }: Construction): DocFields<Launch> {
  const { constructionMode, decorationTotalAmount, costPackagePrice } = launch
  return [
    {
      is: 'radio',
      label: '施工模式',
      key: 'constructionMode',
      options: modes,
      disabled: isSettled,
      help: isControlled ? '该客户已做成控，不支持修改施工模式，请前往成控详情页修改' : undefined,
    },
    constructionMode === PACKAGE && {
      is: 'number',
      label: '发包金额',
      key: 'costPackagePrice',
      placeholder: '请输入发包金额',
      hint: `装修主合同： ￥${decorationTotalAmount || 0}，成控发包金额：￥${costPackagePrice || 0}`,
    },
  ]
}

/** Where it isn't known, nobody has to know it; once it is, it can't be taken away. */
export const launchChecks = ({ constructionMode, costPackagePrice }: Launch): Check[] => [
  [constructionMode !== PACKAGE || costPackagePrice !== '', '请输入发包金额', '发包金额'],
]

export const launchFields = (launch: Launch, { mode }: Pick<FieldContext, 'mode'>): DocFields<Launch> => [
  mode !== 'approve' && { is: 'line', label: '业主', value: launch.customerName },
  { is: 'line', label: '项目名称', required: true, key: 'name', placeholder: '请输入项目名称' },
  mode === 'approve' && { is: 'text', label: '详情地址', key: 'customerAddress', placeholder: '请输入地址' },
  ...(launch.construction ? constructionFields(launch, launch.construction) : []),
  ...teamFields(launch.team),
]
