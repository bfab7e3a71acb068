/*
 * Answers the app's question for popups with the welcome popup or an empty list. The set of
 * greeted users is the state behind it: the handler looks the user up, then adds the id, so the
 * first request alone carries WELCOME.
 */
import { collection } from '../database.ts'
import type { Service } from '../service.ts'

/**
 * Used twice in WELCOME, as the image shown and as the file to download, so that both stay the
 * same picture.
 */
const PICTURE = 'VELK/images/homes/home-3.png'

/** What greets a user at the first log-in. */
const WELCOME = {
  component: 'PopupLayout',
  mask: { closeable: true },
  closeButton: { position: 'BOTTOM_CENTER' },
  children: [
    {
      id: '1',
      children: [
        { id: '11', component: 'PopupTitle', value: { title: '春季家装节，案例图册已更新' } },
        {
          id: '12',
          component: 'PopupImg',
          image: { value: [{ ossKey: PICTURE }] },
          styles: { marginX: true, radius: true },
        },
        {
          id: '13',
          component: 'PopupButtonList',
          setting: { size: 'large', round: true, listModel: 'horizontal', justify: 'center' },
          dataList: [
            {
              title: '保存图片',
              color: '#077f51',
              jump: {
                actionType: 'EVENT',
                eventType: 'DOWNLOAD',
                files: [{ ossKey: PICTURE, name: '春季案例', suffix: 'png' }],
              },
            },
            { title: '知道了', color: '#7c828c', jump: { actionType: 'CLOSE' } },
          ],
        },
      ],
    },
  ],
}

const greeted = collection('greeted users', () => new Set<string>())

/** The content service's popups: the app asks again after each, so everybody gets one once. */
export function popupArea(rest: Service) {
  rest.post('/proxy/mcs/popups/selectCurrentUserPopups', ({ db, user }) => {
    // Has to be read before the id is added; the other way round, nobody would count as new.
    const isNew = !greeted(db).has(user.id)
    greeted(db).add(user.id)
    // The list travels as JSON text inside content, so a user already greeted gets '[]'.
    return { content: JSON.stringify(isNew ? [WELCOME] : []) }
  })
}
