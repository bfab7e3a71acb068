import { apiProfitGetCustomerFile } from '@/api/customer'
import { showNotice } from '@/core/feedback'
import { push, type PageParams } from '@/core/navigation'
import { buildOssUrl } from '@/core/oss'
import { previewImages } from '@/core/preview'
import type { RouteName } from '@/core/routes'
import { ask } from '../page/serverCalls'
import type { CustomerTarget } from './actionGuards'
import type { ActionTarget } from './useRecordActions'

/** Opens a form for the record. */
export const openForm =
  (route: RouteName, params: PageParams = {}) =>
  (target: ActionTarget) =>
    push(route, { ...params, ...target.params })

/** Opens a page that is told nothing but these parameters. */
export const openPage =
  <Target>(route: RouteName, params: (target: Target) => PageParams) =>
  (target: Target) =>
    push(route, params(target))

/** Shows the pictures of a sheet that the console has stored for the customer. */
export const previewSheet =
  (fileType: 'CustomerCostSchemeFile' | 'CustomerProjectProfitFile' | 'CustomerProjectConstructionFile') =>
  async ({ customerId }: Pick<CustomerTarget, 'customerId'>) => {
    const reply = await ask(() => apiProfitGetCustomerFile({ customerId, fileType }))
    if (!reply) return
    if (!reply.data?.length) return showNotice('手机端暂时无法查看详情，请先前往pc端保存确认')
    previewImages({ urls: reply.data.map(({ path }) => buildOssUrl({ path, isDefault: true })) })
  }
