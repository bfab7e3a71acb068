import { collection } from '../database.ts'
import { articles } from './articles.ts'
import { staff } from './staff.ts'

export interface Favourite {
  id: string
  userId: string
  businessId: string
  businessType: string
  businessCategory: string
  displayName: string
  thumbnailUrl: string
  urlType: string
  /** 0 once the material is no longer sold. */
  status: number
}

const MATERIALS = [
  '柔光大理石瓷砖 750×1500',
  '三层实木复合地板',
  '智能马桶 S300',
  '石英石台面 极地白',
  '静音木门 MD-06',
  '吊顶灯带型材',
]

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
    ...MATERIALS.map((displayName, index) => ({
      id: `${userId}9${index}`,
      userId,
      businessId: `80${index + 1}`,
      businessType: 'MATERIAL',
      businessCategory: 'MATERIAL_INFO',
      displayName,
      thumbnailUrl: `VELK/images/materials/material-${index + 1}.png`,
      urlType: 'PICTURE',
      status: index === 4 ? 0 : 1,
    })),
  ]),
)
