/*
 * Generates floor plans by crossing the estates of four cities with a table of layouts. An
 * estate's place within its city decides how many layouts it gets, from two to four, and which of
 * their sizes, so the result is the same on each load. Ids are built from those places too, so
 * inserting an estate shifts the ids of those after it.
 */
import type { FloorPlan } from '../../src/api/floorPlan.ts'
import { estates } from './estates.ts'

/** Cities by the numbers that the floor-plan service gives them, each with its estates. */
const CITIES: [areaId: number, stateName: string, cityName: string, estates: string[]][] = [
  [175, '浙江省', '杭州市', estates.map(({ name }) => name)],
  [176, '浙江省', '宁波市', ['东海名邸', '甬江府']],
  [289, '广东省', '广州市', ['珠江花园', '越秀里']],
  [36, '北京市', '', ['望京花园', '海淀里']],
]

interface Layout {
  specsInfo: string
  rooms: number
  /**
   * Areas that estates take in turn, by their place in the city.
   */
  sizes: number[]
  /** Which drawing shows it. */
  drawing: number
}
const LAYOUTS: Layout[] = [
  { specsInfo: '3室2厅1卫', rooms: 3, sizes: [89, 98, 105], drawing: 3 },
  { specsInfo: '2室2厅1卫', rooms: 2, sizes: [58, 76, 83], drawing: 2 },
  { specsInfo: '4室2厅2卫', rooms: 4, sizes: [127, 143, 182], drawing: 4 },
  { specsInfo: '5室2厅3卫', rooms: 5, sizes: [211, 260, 510], drawing: 4 },
]
const picture = (drawing: number, view: string) => `VELK/images/house-types/${drawing}-${view}.svg`

/**
 * Adds plain numbers to the plan; size repeats buildArea.
 */
export interface StoredFloorPlan extends FloorPlan {
  areaId: number
  rooms: number
  size: number
}

/** What homes on offer look like, estate after estate. */
export const floorPlans = CITIES.flatMap(([areaId, stateName, cityName, names]) =>
  names.flatMap((commName, estate) =>
    LAYOUTS.slice(0, 2 + (estate % 3)).map(({ specsInfo, rooms, sizes, drawing }, index): StoredFloorPlan => {
      // The second estate of a city (estate 1) gets three layouts with the sizes at index 1: 98,
      // 76 and 143. The fourth (estate 3) starts over with two layouts and index 0.
      const size = sizes[estate % sizes.length]!
      // Adding 10 keeps the estate part at two digits for up to 90 estates in a city.
      return {
        id: `8${areaId}${estate + 10}${index}`,
        name: `${commName} ${'ABCD'[index]}户型`,
        specsInfo,
        buildArea: size,
        insideArea: Math.round(size * 0.8),
        commName,
        communityId: `${areaId}${estate + 10}`,
        imageUrl: picture(drawing, 'color'),
        stateName,
        cityName,
        png: picture(drawing, 'color'),
        wallCenterLine: picture(drawing, 'walls'),
        insideTheWall: picture(drawing, 'inner'),
        withoutDimensionLine: picture(drawing, 'plain'),
        ...{ areaId, rooms, size },
      }
    }),
  ),
)
