/*
 * Finds the group's cases by region and counts them for a map. Region and title are known from
 * countryCases, labels and catalogues from articles, so casePage matches the two by title. partsOf
 * decides which regions are shown, and serves both the coordinates and the counts, which keeps the
 * markers and their figures in step.
 */
import type { CountryCaseQuery } from '../../src/api/regionCases.ts'
import { articles } from '../data/articles.ts'
import { contentLabels } from '../data/contentLabels.ts'
import { countryCases } from '../data/countryCases.ts'
import { regionPositions } from '../data/regionPositions.ts'
import { regions } from '../data/regions.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, type Call, type Service } from '../service.ts'
import { countsOf } from './content.ts'

/**
 * Each code here needs at least one entry in contentLabels, as the group's name is read from the
 * first.
 */
const SEARCHED = ['fengge', 'huxing', 'mianji']

/**
 * Looks through all the ancestors in parentIds, so a district's case also counts for its province.
 * Without a region everything is within.
 */
const isWithin = (id: string, region = '') =>
  !region || regions.some((entry) => entry.id === id && entry.parentIds.includes(region))

function casePage({ input, db }: Call<CountryCaseQuery>) {
  const wanted = countryCases.filter(
    ({ region, title }) => isWithin(region, input.region) && mentions([title], input.countryCaseKeyword),
  )
  // Within a label group one label is enough, but each group has to be met: with groups [a, b] and
  // [c], an article labelled b and c passes, one labelled a and b does not.
  const found = articles(db).filter(
    ({ title, catalogs, labelList }) =>
      passes(catalogs, input.catalogId) &&
      wanted.some((entry) => entry.title === title) &&
      (input.labelGroupList ?? []).every((group) =>
        labelList.some(({ labelCode }) => group.labelList.includes(labelCode)),
      ),
  )
  const { records, total } = pageOf(found, input)
  return { total, records: records.map((article) => ({ ...article, ...countsOf(db, article) })) }
}

/** A region's parts, or the region itself where it has none on the map. */
function partsOf(region = '') {
  // Without a region the children of '1' are taken.
  const parts = regionPositions.filter(({ id }) =>
    regions.some((entry) => entry.id === id && entry.parentId === (region || '1')),
  )
  return parts.length ? parts : regionPositions.filter(({ id }) => id === region)
}

const countByRegion = ({ input }: { input: { region?: string } }) =>
  partsOf(input.region).flatMap(({ id }) => {
    // A part without cases yields an empty array, which flatMap drops, so no zero reaches the map.
    const cases = countryCases.filter(({ region }) => isWithin(region, id))
    if (!cases.length) return []
    // Three cases in two estates give articleCount 3 and floorCount 2.
    return { region: id, articleCount: cases.length, floorCount: new Set(cases.map(({ estate }) => estate)).size }
  })

/** The group's cases by the place where they can be seen. */
export function regionCaseArea(rest: Service) {
  rest.post('/proxy/mcs/search/page', casePage)
  rest.post('/proxy/mcs/country/case/countByRegion', countByRegion)
  rest.get('/proxy/brightlead/regionCoordinate/find', ({ input }) => partsOf(input.region))
  rest.get('/proxy/mcs/label/selectLabelTypeList', () =>
    SEARCHED.map((code) => {
      const labels = contentLabels.filter(({ typeCode }) => typeCode === code)
      const labelList = labels.map(({ labelCode, labelName }) => ({ code: labelCode, name: labelName }))
      return { code, name: labels[0]!.typeName, labelList }
    }),
  )
}
