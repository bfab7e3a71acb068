import { computed, reactive, shallowReactive, shallowRef, watch } from 'vue'
import {
  apiCrmecontractOrganizePage,
  apiElecsignEsignPubPsnOrgSealPage,
  type CustomerContractElectronic,
  type EsignOrganization,
  type EsignSeal,
} from '@/api/contract'
import { useLoad, type Loaded } from '@/composables/page/useLoad'
import { showToast } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'

/** The company may sign online, and its seal be set without anybody being asked. */
const mayStamp = ({ orgAuthorized }: EsignOrganization) => Number(orgAuthorized) === 1

const IDS = ['rawId', 'id', 'authorizedOrganizeId', 'orgId'] as const

/** Contracts name their company by any of its ids. */
export function findOrganization(organizations: EsignOrganization[], key: string) {
  const id = IDS.find((name) => organizations.some((organization) => organization[name] === key))
  return id && organizations.find((organization) => organization[id] === key)
}

/** The records of a gateway's page. The gateway leaves it to the caller to say what went wrong. */
async function recordsOf<T>(call: Promise<ApiResponse<{ records: T[] }>>, failText: string) {
  const reply = await call.catch(() => undefined)
  if (reply?.status) return { ...reply, data: reply.data?.records ?? [] }
  showToast(reply?.message || failText)
  return { status: false as const }
}

/** Who signs for the company, and with which seal. */
export function useSigner() {
  const entity = shallowRef<EsignOrganization>()
  const seal = shallowRef<EsignSeal>()
  /** The seals of each company that has been chosen, once it has. */
  const sealLists = shallowReactive(new Map<string, Loaded<EsignSeal[]>>())
  const seals = computed(() => entity.value && sealLists.get(entity.value.id))
  let all: EsignOrganization[] = []
  /** What a stored contract says about its signer. */
  let stored: CustomerContractElectronic = {}

  const organizations = useLoad(async () => {
    const reply = await recordsOf(apiCrmecontractOrganizePage(), '获取签约主体失败')
    if (!reply.status) return reply
    all = reply.data
    return { ...reply, data: all.filter(mayStamp) }
  })

  const preferred = (list: EsignSeal[]) => list.find(({ sealId }) => sealId === stored.sealId) ?? list[0]

  async function listSeals({ id: psnOrgAuthId }: EsignOrganization) {
    const reply = await recordsOf(apiElecsignEsignPubPsnOrgSealPage({ psnOrgAuthId }), '获取企业印章失败')
    if (!reply.status) return reply
    const list = reply.data.filter(({ authStatus }) => authStatus !== 'UNAUTH')
    if (psnOrgAuthId === entity.value?.id) seal.value ??= preferred(list)
    return { ...reply, data: list }
  }

  function choose(chosen: EsignOrganization) {
    if (chosen.id === entity.value?.id) return
    entity.value = chosen
    seal.value = undefined
    const known = sealLists.get(chosen.id)
    if (!known)
      sealLists.set(
        chosen.id,
        useLoad(() => listSeals(chosen)),
      )
    else if (known.state === 'error') void known.load()
  }

  /** Where there is a choice, the user makes it. */
  function settle(usable: EsignOrganization[] | undefined) {
    if (!usable) return
    const key = stored.organizeId || stored.authorizedOrganizeId
    const known = key && findOrganization(all, key)
    const [first, ...others] = usable
    if (known) choose(known)
    else if (first && (key || !others.length)) choose(first)
    if (key && !known && first) showToast('草稿原签约主体与当前主体列表不匹配，已默认选中第一个主体，请核对')
  }
  watch(() => organizations.data, settle)

  function resume(electronic: CustomerContractElectronic) {
    stored = electronic
    settle(organizations.data)
    if (seals.value?.data) seal.value = preferred(seals.value.data)
  }

  return reactive({
    organizations,
    entity,
    seals,
    seal,
    choose,
    chooseSeal: (chosen: EsignSeal) => void (seal.value = chosen),
    resume,
    /** What keeps the contract from being signed; one whose seals are not known yet is asked for one later. */
    problem: computed(() => {
      if (!entity.value) return '请选择签约主体'
      if (!mayStamp(entity.value)) return '请先完成企业认证与自动落章授权'
      return seals.value?.data?.length && !seal.value ? '请选择印章' : ''
    }),
  })
}

export type Signer = ReturnType<typeof useSigner>
