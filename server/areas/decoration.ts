import { contentPage } from '../data/decoration.ts'
import { Refusal, type Service } from '../service.ts'

/** The pages that the company lays out itself, for everybody. */
export function decorationArea(gateway: Service) {
  gateway.open.post<{ category: string }>('/mcs/anonymous/customDecorateHome/getNoPermission', ({ input, db }) => {
    if (input.category !== 'custom_decoration_home') throw new Refusal('页面不存在')
    return { content: JSON.stringify(contentPage(db)) }
  })
}
