import { ref } from 'vue'
import type { Customer } from '@/api/customer'
import { apiRegionSelectRegionById } from '@/api/tenant'
import { geocodeAddress, regionAt } from '@/core/location'
import { showToast } from '@/core/feedback'
import type { ChosenRegion, DocFields } from '../forms/docFields'
import { followUp } from '../forms/followUps'
import { pickPlace } from '../pickers/pickPlace'

export type HouseLocation = Pick<
  Customer,
  'address' | 'addressLng' | 'addressLat' | 'region' | 'regionName' | 'houseProjectName' | 'houseNum'
>

/** What belongs to the point on the map, for records that several people edit. */
export const BESIDE_PLACE = {
  address: 'addressLng',
  addressLat: 'addressLng',
  region: 'addressLng',
  regionName: 'addressLng',
} as const

const PLACE_FIRST = '请先点击获取位置后再编辑楼盘信息。（注：位置信息涉及工地打卡/工地导航/数据大屏展示，请准确选择）'

/**
 * Where a customer's house stands, in a form: its place on the map and its region follow each other. What is `required`
 * is asked for again when the server no longer knows it.
 */
export function useHouseLocation({ required }: { required?: boolean } = {}) {
  /** Somebody began with the estate: sites are found by their place, so that comes first. */
  const isHinted = ref(false)
  /** The server knows the region, so that the picker can begin there. */
  const isKnown = ref(true)
  /** Answers about a place that has been left since are dropped. */
  let latest = 0

  /** Takes over the region in which the place lies. */
  async function followPlace(house: HouseLocation) {
    const turn = ++latest
    const { addressLat: latitude = '', addressLng: longitude = '' } = house
    const region = await regionAt({ latitude, longitude })
    if (!region || turn !== latest) return
    house.region = region.code
    house.regionName = region.name
  }

  async function choosePlace(house: HouseLocation) {
    const place = await pickPlace()
    if (!place) return
    house.houseProjectName = place.name
    house.address = place.address
    house.addressLng = place.longitude
    house.addressLat = place.latitude
    house.region = ''
    await followUp(followPlace(house))
  }

  /** Moves the place to the middle of the region with that name. */
  async function followRegion(house: HouseLocation, address: string) {
    const turn = ++latest
    const found = await geocodeAddress({ address }).catch(() => null)
    const [longitude, latitude] = found?.geocodes.at(-1)?.location.split(',') ?? []
    if (!latitude || turn !== latest) return
    house.addressLng = longitude
    house.addressLat = latitude
  }

  async function chooseRegion(house: HouseLocation, { code, parentIdsName, selectedCity }: ChosenRegion) {
    // Closed without a choice.
    if (!code || code === house.region) return
    // The place lies in another one, unless the map could not tell in which.
    if (house.region) Object.assign(house, { addressLng: '', addressLat: '' })
    house.region = code
    house.regionName = parentIdsName
    await followUp(followRegion(house, selectedCity))
  }

  return {
    /** Brings the region of a stored house up to date with its place. */
    async open(house: HouseLocation) {
      const { region } = house
      if (!region) return followUp(followPlace(house))
      const [reply] = await Promise.all([
        apiRegionSelectRegionById({ id: region }).catch(() => null),
        followPlace(house),
      ])
      const known = reply?.status ? reply.data : undefined
      isKnown.value = !!known
      if (known) house.regionName ||= known.parentIdsName
      else if (required && reply?.status && house.region === region) house.region = ''
    },

    fields(house: HouseLocation, isFixed = false): DocFields<HouseLocation> {
      const { address, region, regionName } = house
      const blocked = !address && (() => (isHinted.value = true))
      return [
        {
          is: 'pick',
          label: '位置信息',
          required,
          text: address,
          placeholder: '请选择位置信息',
          hint: !address && isHinted.value ? PLACE_FIRST : '',
          disabled: isFixed,
          pick: () => choosePlace(house),
        },
        {
          is: 'region',
          label: '所在地区',
          required,
          text: region && regionName?.replaceAll('.', ''),
          placeholder: '省市区街道',
          code: region,
          onlyNear: !!region && isKnown.value,
          disabled: isFixed,
          blocked: !address && !region && (() => showToast('请选择位置信息')),
          choose: (chosen) => chooseRegion(house, chosen),
        },
        { is: 'line', label: '楼盘名称', required, key: 'houseProjectName', placeholder: '请输入楼盘名称', blocked },
        { is: 'line', label: '楼栋门牌号', required, key: 'houseNum', placeholder: '请输入楼栋门牌号', blocked },
      ]
    },
  }
}
