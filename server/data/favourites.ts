/*
 * Gives each member of staff the same starting set of favourites: articles first, then six named
 * materials. Articles without a category are passed over, and so is every fourth one, at index 0,
 * 4, 8 and so on. The materials are looked up by name when the module loads, so renaming one in
 * the material list breaks the lookup here.
 */
import { collection } from '../database.ts'
import { articles } from './articles.ts'
import { mainMaterials } from './materials.ts'
import { staff } from './staff.ts'

/**
 * One mark by one person on either an article or a material.
 */
export interface Favourite {
  id: string
  userId: string
  /**
   * The id of an article or of a material, as businessType tells.
   */
  businessId: string
  businessType: string
  /**
   * The article's own category, or the fixed 'MATERIAL_INFO' for materials.
   */
  businessCategory: string
  displayName: string
  thumbnailUrl: string
  urlType: string
  /** 0 once the material is no longer sold. */
  status: number
}

/** The last one is no longer sold. */
const MATERIALS = ['通体大理石瓷砖', '三层实木复合地板', '智能坐便器', '石英石台面', '静音室内门', '仿古砖'].map(
  (name) => mainMaterials.find((material) => material.name === name)!,
)

/** What everybody has marked so far, the latest first. */
export const favourites = collection('favourites', (db) =>
  staff(db).flatMap(({ id: userId }) => [
    ...articles(db).flatMap((article, index): Favourite[] =>
      article.category && index % 4
        ? [
            {
              id: `${userId}${index}`,
              userId,
              businessId: article.id,
              businessType: 'MCS_ARTICLE',
              businessCategory: article.category,
              displayName: article.title,
              thumbnailUrl: article.coverImage,
              urlType: article.urlType,
              status: 1,
            },
          ]
        : [],
    ),
    ...MATERIALS.map(({ id, name, coverImage, isOffered }, index) => ({
      id: `${userId}9${index}`,
      userId,
      businessId: id,
      businessType: 'MATERIAL',
      businessCategory: 'MATERIAL_INFO',
      displayName: name,
      thumbnailUrl: coverImage,
      urlType: 'PICTURE',
      status: isOffered ? 1 : 0,
    })),
  ]),
)
