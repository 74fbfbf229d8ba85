// The activities that make the first days of a server worth coming back, and those that come again. What one gets is
// told in minutes of play, at the level that whoever gets it has by then. `server/activities.ts` counts what they ask for.
import type { OpenSvrActiveRow, SubActiveRow } from '../src/activities/tables'
import { Active_Type, ActivityConst } from '../src/config/enums'
import { PANEL_ID } from '../src/ui/panels/PANEL_ID'
import { boxOf, gearTier, potionAt } from './drops'
import { materials } from './materials'
import { coins } from './progression'
import { fromLevel, type SystemId, systems } from './systems'

type Thing = [item: string, count: number]

interface Plan {
  id: string
  name: string
  desc: string
  /** On its tab and its banner, by a word that names one. */
  picture: string
  when: Pick<OpenSvrActiveRow, 'type' | 'showTime' | 'endTime' | 'hfshow' | 'weekdays'>
  /** What its rewards count, by the name that the server has for it, and how one reads that. */
  asks: string
  each: string
  /** Each day anew. */
  isDaily?: boolean
  /** For so many players, the first who come. The page then says how far one is, in these words. */
  places?: number
  own?: string
  /** Its page, where that is no plain list of rewards. */
  view?: PANEL_ID
  /** How much it takes, and what it brings. */
  steps: [target: number, things: Thing[]][]
}

// ---- rewards ----

/** What a player of that level earns in so many minutes. */
const pay = (minutes: number, level: number): Thing => ['280101', coins(minutes, level)]
/** Two minutes of coins each, and one of experience, at the level of whoever opens it. */
const purses = (count: number): Thing => ['290701', count]
const lessons = (count: number): Thing => ['290601', count]
const revivals = (count: number): Thing => ['20021', count]
const room: Thing = ['290801', 1]
/** A dress of white fur. */
const snowFox: Thing = ['300306', 1]
/** A piece of boss's gear, as one wishes, that can be worn at that level. */
const gear = (level: number): Thing => [boxOf(gearTier(level)), 1]
/** An hour's find of what the newest system feeds on that is open at that level. */
function material(level: number): Thing[] {
  const open = (Object.keys(materials) as SystemId[]).filter(
    id => systems[id].built && systems[id].opens <= level,
  )
  const [newest] = open.sort((a, b) => systems[b].opens - systems[a].opens)
  const id = newest && materials[newest]?.id
  return id ? [[id, 12]] : []
}

// ---- when ----

const HOURS = 24
/** From a day of the server on. Where servers were merged, nobody begins anew. */
const fromDay = (showTime: number, days: number): Plan['when'] => ({
  type: Active_Type.openSvr,
  showTime,
  endTime: days * HOURS,
  hfshow: 1,
})
const afterMerge = (days: number): Plan['when'] => ({
  type: Active_Type.merageSvr,
  showTime: 1,
  endTime: days * HOURS,
})
const each = (...weekdays: number[]): Plan['when'] => ({
  type: Active_Type.operaActive,
  weekdays,
  showTime: 1,
  endTime: weekdays.length * HOURS,
})

const [SATURDAY, SUNDAY] = [6, 0]

// no id may be a part of another: windows find their tabs by them
const plans: Plan[] = [
  {
    id: 'kf_chongji',
    name: '冲级豪礼',
    when: fromDay(1, 7),
    asks: 'level',
    each: '等级达到%s级',
    desc: '新区初开，仙路方启。七日之内每上一层楼，便有一份厚礼相赠。',
    picture: 'tisheng',
    steps: [
      [15, [pay(4, 15), [potionAt(15), 20]]],
      [20, [pay(5, 20), lessons(1), gear(20)]],
      [30, [pay(6, 30), lessons(2), room]],
      [40, [pay(8, 40), ...material(40), gear(40)]],
      [50, [pay(10, 50), lessons(3), revivals(2)]],
      [60, [pay(12, 60), ...material(60), gear(60)]],
      [71, [pay(15, 71), lessons(3), room]],
      [85, [pay(20, 85), ...material(85), gear(85)]],
      [100, [pay(30, 100), lessons(5), gear(100)]],
    ],
  },
  {
    id: 'kf_jiezu',
    name: '捷足先登',
    when: fromDay(1, 7),
    asks: 'level',
    each: '率先达到%s级',
    places: 10,
    own: '我的等级：%s级',
    desc: '先到者先得！每档豪礼仅限全服前十位达到等级的侠士领取，领完即止。',
    picture: 'paihang',
    steps: [
      [35, [purses(2), revivals(1)]],
      [45, [purses(3), ...material(45)]],
      [55, [purses(4), gear(60)]],
      [71, [purses(6), lessons(3), room]],
      [85, [purses(8), ...material(85)]],
      [100, [purses(10), lessons(5), gear(100)]],
    ],
  },
  {
    id: 'kf_denglu',
    name: '七日登录',
    when: fromDay(1, 14),
    asks: 'loginDays',
    each: '累计登录%s天',
    desc: '开服两周之内，每日来青石城走一走，都有薄礼奉上，第七日另有重谢。',
    picture: 'qiri',
    steps: [
      [1, [purses(3), [potionAt(30), 20]]],
      [2, [purses(3), lessons(2), revivals(1)]],
      [3, [purses(4), lessons(2), gear(70)]],
      [4, [purses(4), lessons(3), ...material(80)]],
      [5, [purses(5), lessons(3), revivals(2)]],
      [6, [purses(5), lessons(4), ...material(90)]],
      [7, [purses(8), lessons(5), snowFox, gear(100)]],
    ],
  },
  {
    id: 'kf_liemo',
    name: '每日猎魔',
    when: fromDay(1, 7),
    asks: 'kills',
    each: '今日击败%s只妖兽',
    isDaily: true,
    desc: '山野不宁，悬赏猎魔。每日零时重新计数，赏格日日可领。',
    picture: 'monster',
    steps: [
      [100, [purses(1), [potionAt(1), 10]]],
      [300, [purses(2), lessons(1)]],
      [600, [purses(3), lessons(1), revivals(1)]],
    ],
  },
  {
    id: 'kf_zhuxie',
    name: '首领悬赏',
    when: fromDay(2, 4),
    asks: 'bossKills',
    each: '击败%s名首领',
    desc: '各地首领作乱，官府张榜悬赏。出手相助，便算一份功劳。',
    picture: 'boss',
    view: PANEL_ID.TiaoZhanBossView,
    steps: [
      [1, [purses(1), lessons(1)]],
      [3, [purses(2), lessons(2)]],
      [6, [purses(3), revivals(2)]],
      [10, [purses(4), lessons(3), gear(70)]],
      [15, [purses(5), lessons(4), room]],
    ],
  },
  {
    id: 'kf_shenbing',
    name: '神兵利器',
    when: fromDay(3, 5),
    asks: 'fineGear',
    each: '身穿%s件蓝色以上装备',
    desc: '工欲善其事，必先利其器。换上好装备，再来领一份贺礼。',
    picture: 'shenbing',
    steps: [
      [2, [purses(1), [potionAt(41), 20]]],
      [4, [purses(2), lessons(2)]],
      [6, [purses(3), ...material(70)]],
      [8, [purses(4), lessons(3)]],
      [10, [purses(6), room, gear(85)]],
    ],
  },
  {
    id: 'hf_tongqing',
    name: '合服同庆',
    when: afterMerge(7),
    asks: 'loginDays',
    each: '累计登录%s天',
    desc: '两城合一，旧友新朋同聚青石。七日之内，日日有礼。',
    picture: 'activity',
    steps: [
      [1, [purses(5), lessons(3)]],
      [2, [purses(5), revivals(2)]],
      [3, [purses(8), lessons(4)]],
      [5, [purses(10), lessons(5), snowFox]],
    ],
  },
  {
    id: 'yy_zhoumo',
    name: '周末狩猎',
    when: each(SATURDAY, SUNDAY),
    asks: 'kills',
    each: '周末击败%s只妖兽',
    desc: '每逢周六、周日，城中猎户结伴进山。猎得越多，赏得越厚。',
    picture: 'track',
    steps: [
      [200, [purses(2), lessons(1)]],
      [600, [purses(4), lessons(2)]],
      [1200, [purses(6), lessons(3), revivals(2)]],
      [2000, [purses(10), lessons(5)]],
    ],
  },
]

// ---- their rows ----

export const activityRows: OpenSvrActiveRow[] = plans.map(
  ({ id, name, picture, desc, when, own, view }, i) => {
    const { openType, openPars } = fromLevel('so_kfhuodong')
    return {
      id,
      hdId: ActivityConst.ACTIVITY_ID,
      activeName: name,
      desc,
      index: i + 1,
      activeType: 1,
      openType,
      openPars,
      viewId: view ?? (own ? PANEL_ID.FuLiHuoDongView : PANEL_ID.LeijiChongZhiView),
      ...(own && { txts: own }),
      iconLeft: picture,
      activenameimg: picture,
      ...when,
    }
  },
)

/** The rewards of those that come by the server's word stand in a table of their own. */
export const rewardsOf = (isOpera: boolean): SubActiveRow[] =>
  plans
    .filter(({ when }) => (when.type === Active_Type.operaActive) === isOpera)
    .flatMap(({ id, asks, each, isDaily, places, steps }) =>
      steps.map(([target, things], i) => ({
        pid: id,
        id: `${id}_${i + 1}`,
        index: i + 1,
        desc: each,
        conditionMagic: asks,
        conditionMagicPars: [[target]],
        awardMagicPars: things,
        ...(isDaily && { personDayCount: 1 }),
        ...(places && { receiveCount: places }),
      })),
    )
