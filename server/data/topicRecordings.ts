/*
 * Seeds spoken notes for the staff and puts a sound file for each into the file store that all
 * companies share. Filling the collection therefore has a side effect: recordedTalk registers the
 * file while the record that points to it is built. Records hold only the ids of topic and
 * project.
 */
import type { TopicRecording } from '../../src/api/topicRecording.ts'
import { collection, type Database } from '../database.ts'
import { projects } from './customers.ts'
import { BUILDING } from './projects.ts'
import { scopeFilter } from './scopes.ts'
import { staff } from './staff.ts'
import { talkSound } from './talkSound.ts'

export const TOPICS = ['水电交底', '材料进场', '业主沟通', '工地晨会'].map((name, index) => ({
  id: String(index + 1),
  name,
}))

/** What is said on a building site; a recording that nobody has named yet bears its date. */
const NOTES: [title: string, topic: number, transcription: string][] = [
  [
    '厨房水电交底',
    0,
    '厨房这边一共七个插座，洗碗机和净水器各留一个，离地四十公分。燃气热水器的烟道孔已经和物业确认过，可以开。冷热水管间距十五公分，左热右冷。',
  ],
  ['', 2, '业主刚才说主卧衣柜想改到顶，拉手换成隐藏式。我回去问设计师重新出图，周五之前给答复。'],
  [
    '瓷砖到货清点',
    1,
    '客厅八百乘八百的砖到了六十二箱，少三箱，送货单上已经注明。有两箱外包装破损，开箱看了，砖没有问题。',
  ],
  ['卫生间闭水试验', 0, ''],
  [
    '周一晨会',
    3,
    '今天木工两个人，上午把客厅吊顶龙骨做完，下午封板。油漆材料明天上午到，放次卧，不要堵住通道。离场之前关总闸，垃圾带下楼。',
  ],
  ['', 2, '业主想周六上午十点来工地看水电，约了设计师一起到场。'],
  ['阳台防水返工', 0, '阳台地漏边上有一处渗水，和防水师傅说了，周三返工，返工之后重新做四十八小时闭水。'],
  ['木地板材料确认', 1, ''],
  ['隔壁邻居反映噪音', 2, '隔壁反映中午有电锤声，以后十二点到两点不做有噪音的活，已经和班组长讲清楚。'],
]
/**
 * One index picks both the duration and the sound, so the two agree.
 */
const SECONDS = [14, 23, 37]

type StoredRecording = Omit<TopicRecording, 'topicName' | 'projectName'> & { creatorId: string }

/**
 * The path is built from the record's id, which must be unique across companies, or one file would
 * replace another.
 */
function recordedTalk(db: Database, id: string, sound: Uint8Array<ArrayBuffer>) {
  const path = `VELK/recordings/note-${id}.wav`
  db.group.files.set(path, { type: 'audio/wav', bytes: sound })
  return { path, name: `note-${id}.wav`, suffix: '.wav' }
}

/** The spoken notes of everybody who works for building sites, the newest first. */
export const topicRecordings = collection('topic recordings', (db, random) => {
  // The sounds are made once, and all files of the same length refer to the same bytes.
  const sounds = SECONDS.map(talkSound)
  return staff(db).flatMap((person) => {
    const sites = projects(db)
      .filter(({ constructionStatus }) => constructionStatus === BUILDING)
      .filter(scopeFilter(db, person, ''))
    // Somebody whose scope holds no site under construction gets no notes, as there would be no
    // project to pick.
    if (!sites.length) return []
    return NOTES.map(([title, topic, transcription], index): StoredRecording => {
      const id = `${person.id}7${index}`
      // Two days lie between neighbours: note 0 is from yesterday and note 8 from 17 days ago, so
      // one person's notes descend in time without sorting.
      const createTime = db.day(-1 - 2 * index, random.whole(8, 18), random.whole(0, 59))
      const length = random.whole(0, SECONDS.length - 1)
      // The Swedish locale writes year, month, day and then the time, and 16 characters cut off
      // the seconds.
      return {
        id,
        creatorId: person.id,
        title: title || `录音_${new Date(createTime).toLocaleString('sv').slice(0, 16)}`,
        topicId: TOPICS[topic]!.id,
        projectId: random.pick(sites).id,
        duration: SECONDS[length],
        createTime,
        recording: recordedTalk(db, id, sounds[length]!),
        transcription,
      }
    })
  })
})
