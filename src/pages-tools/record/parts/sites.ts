/*
 * Loads the sites a recording can be linked to and brings two different sources into one form of
 * option. The user store decides which source is asked: projects for staff, or customer records
 * found by phone number for customers. Failed replies pass through unmapped, so the caller can
 * still see what went wrong.
 */
import { apiCustomerPage } from '@/api/customer'
import { apiProjectInfoPage } from '@/api/project'
import { asList } from '@/core/reply'
import type { ApiResponse, PageResult } from '@/core/rest'
import { useUserStore } from '@/stores/userState'

/** A site to which recordings can be linked. */
export interface SiteOption {
  id: string
  title: string
  /** Tells sites of one name apart. */
  subtitle?: string
}

const ALL = { pageNo: 1, pageSize: 999 }

async function optionsFrom<Row>(call: Promise<ApiResponse<PageResult<Row>>>, toOption: (row: Row) => SiteOption) {
  const reply = await call
  return reply.status ? { ...reply, data: asList(reply.data?.records).map(toOption) } : reply
}

/**
 * Without a name the result is empty too, so a role never stands there alone.
 */
const person = (role: string, name?: string) => name && `${role}：${name}`

/** The sites of the user; customers have those that are built for them. */
export async function fetchSites(): Promise<ApiResponse<SiteOption[]>> {
  const { userInfo, isCustomer } = useUserStore()
  if (!isCustomer) {
    return optionsFrom(apiProjectInfoPage(ALL), ({ id, name = '', customerName }) => ({
      id,
      title: name,
      subtitle: person('业主', customerName),
    }))
  }
  const tel = userInfo?.phone
  // With no phone number there is nothing to search by; that counts as a successful, empty answer
  // and no request is sent.
  if (!tel) return { status: true, data: [] }
  const reply = await optionsFrom(
    apiCustomerPage({ ...ALL, searchType: 'erp_minipro', tel }),
    ({ projectId: id = '', houseProjectName = '', houseNum = '', salesman }) => ({
      id,
      title: houseProjectName + houseNum,
      subtitle: person('服务导购', salesman),
    }),
  )
  // Records without a project got an empty id above and can't be linked, so they are dropped.
  return reply.status ? { ...reply, data: reply.data?.filter(({ id }) => id) } : reply
}
