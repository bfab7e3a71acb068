/*
 * Serves the lines of a quotation that stand beside its rooms' works. The three kinds share
 * listing, updating and deleting through serveLines, while each has its own way of adding, because
 * gifts are replaced as a whole, fees come singly and materials come in batches tied to rooms.
 * Changes go through schemeToEdit or findSpace first, so a refusal comes before anything is
 * written. New lines get their ids from the database.
 */
import type { SchemeGift, SchemeMaterial, SchemeOtherItem } from '../../src/api/scheme.ts'
import type { OfferedMaterial } from '../../src/api/schemeExtras.ts'
import { mainMaterials } from '../data/materials.ts'
import { roomSchemes } from '../data/quotationSchemes.ts'
import { roomTemplates } from '../data/roomTemplates.ts'
import type { Database } from '../database.ts'
import { schemeToEdit } from '../documents/quotationSchemes.ts'
import { Refusal, type Service } from '../service.ts'
import { findSpace } from './roomQuotation.ts'

/**
 * Each name serves twice: as a part of the route's path and, with 'List' added, as the scheme's
 * field. 'gift' gives /quotation/scheme/gift and giftList.
 */
type Kind = 'gift' | 'material' | 'item'

/** The lines of that kind among which one has that id, for whoever wants to change them. */
function linesWith(db: Database, kind: Kind, lineId: string): { id: string }[] {
  const scheme = roomSchemes(db).find((entry) => entry[`${kind}List`].some(({ id }) => id === lineId))
  if (!scheme) throw new Refusal('此项不存在或已删除')
  // Hands out the scheme's list itself and not a copy, since callers change it in place.
  return schemeToEdit(db, scheme.id)[`${kind}List`]
}

/** What all lines have in common. */
function serveLines(rest: Service, kind: Kind) {
  const path = `/quotation/scheme/${kind}`
  rest.get(`${path}/list`, ({ input, db }) => roomSchemes(db).find(({ id }) => id === input.schemeId)?.[`${kind}List`])
  rest.post<{ id: string }>(`${path}/update`, ({ input, db }) => {
    const line = linesWith(db, kind, input.id).find(({ id }) => id === input.id)
    // Merges into the stored line, so fields that were not sent stay. The line exists, because
    // linesWith throws when no list has the id.
    Object.assign(line!, input)
  })
  rest.post<{ id: string }>(`${path}/delete`, ({ input, db }) => {
    const lines = linesWith(db, kind, input.id)
    // Cuts the line out in place; filtering into a new array would leave the scheme's own list
    // unchanged.
    lines.splice(
      lines.findIndex(({ id }) => id === input.id),
      1,
    )
  })
}

const MASONRY = '泥瓦工程'
const INSTALLATION = '安装工程'
/** By types of rooms: the categories of materials that their templates offer, and the trades that need them. */
const OFFERED: Partial<Record<string, Record<string, string>>> = {
  livingroom: { 瓷砖: MASONRY, 灯具: INSTALLATION, 窗帘: INSTALLATION },
  bedroom: { 地板: INSTALLATION, 木门: INSTALLATION, 灯具: INSTALLATION, 窗帘: INSTALLATION },
  study: { 地板: INSTALLATION, 木门: INSTALLATION, 灯具: INSTALLATION },
  cloakroom: { 地板: INSTALLATION, 灯具: INSTALLATION },
  kitchen: { 瓷砖: MASONRY, 橱柜: INSTALLATION, 木门: INSTALLATION },
  restroom: { 瓷砖: MASONRY, 卫浴洁具: INSTALLATION, 木门: INSTALLATION },
  balcony: { 瓷砖: MASONRY },
}

function offeredIn(spaceType = ''): OfferedMaterial[] {
  // A missing or unlisted type of room has no trades, so nothing is offered for it.
  const trades = OFFERED[spaceType] ?? {}
  // The trades both select and label. For a kitchen, an offered material of category 橱柜 is kept
  // with 安装工程, while one of category 地板 is dropped.
  return mainMaterials
    .filter(({ category, isOffered }) => isOffered && trades[category])
    .map(({ id, name, brand, model, spec, unit, price, category, coverImage }) => ({
      materialId: id,
      workCategoryName: trades[category],
      material: { id, name, brand, model, spec, unit, salesPrice: price, imageUrl: coverImage },
    }))
}

/** Gifts, chosen materials and other fees. */
export function schemeLineArea(rest: Service) {
  serveLines(rest, 'gift')
  rest.post<{ schemeId: string; giftList: SchemeGift[] }>('/quotation/scheme/gift/batch/save', ({ input, db }) => {
    // Replaces the whole list, so gifts that are not sent again disappear. The id comes after the
    // spread and so overrides one that was sent.
    schemeToEdit(db, input.schemeId).giftList = input.giftList.map((gift) => ({ ...gift, id: db.newId() }))
  })

  serveLines(rest, 'item')
  rest.post<Omit<SchemeOtherItem, 'id'>>('/quotation/scheme/item/save', ({ input, db }) => {
    schemeToEdit(db, input.schemeId).itemList.push({ ...input, id: db.newId() })
  })

  serveLines(rest, 'material')
  rest.get('/quotation/space/spaceMaterialList', ({ input }) =>
    offeredIn(roomTemplates.find(({ id }) => id === input.spaceId)?.spaceType),
  )
  rest.post<{ materialList: SchemeMaterial[] }>('/quotation/scheme/material/batch/add', ({ input, db }) => {
    // Every room is looked up before any line is added, so one missing or locked room refuses the
    // batch and leaves no part of it behind.
    const added = input.materialList.map((material) => {
      const { scheme } = findSpace(db, ({ id }) => id === material.spaceId)
      return { scheme, line: { ...material, id: db.newId() } }
    })
    for (const { scheme, line } of added) scheme.materialList.push(line)
  })
}
