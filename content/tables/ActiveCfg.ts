import { giant, hunt, patrons, springs, tree } from '../events'
import { gemRooms } from '../gemRooms'
import { gemTower } from '../gemTower'
import { rows } from '../rows'
import { systems } from '../systems'

// What happens at its hour. The server has a feature for each, which asks `runOf` whether it is time.

/** Newcomers find their way first. */
const enterlv = [systems.so_kfhuodong.opens]

const hoursOf = ({ hours }: { hours: readonly string[] }): string => `每日 ${hours.join('、')}`

export default rows('ActiveCfg', { points: { fbInfoPanelItems: 'ItemCfg' } }, [
  {
    ...{ id: 'hd_gouhuo', name: '篝火夜话', nameRes: 'gouhuo', nameIcon: 'gouhuo', enterlv },
    ...{ openTime: '每日 19:30-20:30', openType: 0, timeRange: ['19:30-20:30'], closeOpenDay: 9 },
    ...{ npcId: ['flynpc', 'm1091001'], fbInfoPanelItems: ['280101'] },
    desc2: '开服头八日，每晚城西燃起篝火。围火而坐，听老江湖讲古，经验与元宝自来。',
  },
  {
    ...{ id: 'hd_shuangbei', name: '双倍修行', nameRes: 'exp', nameIcon: 'exp', enterlv },
    ...{ openTime: '每日 13:00-14:00、20:30-22:00', openType: 0, timeRange: ['13:00-14:00', '20:30-22:00'] },
    ...{ npcId: ['show', 'MapPanel'], fbInfoPanelItems: ['290601'] },
    desc2: '天地灵气大盛之时，击败妖兽所得经验翻倍。',
  },
  {
    ...{
      id: springs.id,
      name: springs.name,
      nameRes: 'lingquan',
      nameIcon: 'lingquan',
      enterlv: [springs.opens],
    },
    ...{ openTime: hoursOf(springs), openType: 0, timeRange: [...springs.hours] },
    ...{ npcId: ['enter', springs.map], fbInfoPanelItems: ['280101', '100000'] },
    desc2: '灵泉喷涌之地，每五秒便有元宝与神石入袋。占得灵眼者，所得成倍。此地比武，不计善恶。',
  },
  {
    ...{ id: tree.id, name: tree.name, nameRes: 'shenshu', nameIcon: 'shenshu', enterlv: [tree.opens] },
    ...{ openTime: hoursOf(tree), openType: 0, timeRange: [...tree.hours] },
    ...{ npcId: ['enter', tree.map], fbInfoPanelItems: ['280001', '280101', '290601'] },
    desc2: '一伙魔盗把黄金神树洗劫一空，口袋沉得跑不快。把他们全部击败，魔盗王自会现身。',
  },
  {
    ...{ id: hunt.id, name: hunt.name, nameRes: 'xunbao', nameIcon: 'xunbao', enterlv: [hunt.opens] },
    ...{ openTime: hoursOf(hunt), openType: 0, timeRange: [...hunt.hours] },
    ...{ npcId: ['enter', hunt.map], fbInfoPanelItems: ['290701', '290601', '20021'] },
    desc2: '商队遗落的宝箱散在流沙之中，每隔片刻便被风沙掀开几只。眼疾手快，先到先得。',
  },
  {
    ...{ id: gemTower.id, name: gemTower.name, nameRes: 'baoshita', nameIcon: 'baoshita' },
    ...{ enterlv: [gemTower.opens], openTime: hoursOf(gemTower), openType: 0, timeRange: gemTower.hours },
    ...{ npcId: ['show', 'BaoShiTaPanel'], fbInfoPanelItems: ['270101', '270201', '270301'] },
    desc2: '百层玉塔，掷骰而上。层层皆有护宝守卫，逢十更有玉主镇守，塔中宝石远胜他处。',
  },
  {
    ...{ id: gemRooms.id, name: gemRooms.name, nameRes: 'baoshi', nameIcon: 'baoshi' },
    ...{ enterlv: [gemRooms.opens], openTime: hoursOf(gemRooms), openType: 0, timeRange: gemRooms.hours },
    ...{ npcId: ['show', 'BaoShiTaPanel', 'tab=1'], fbInfoPanelItems: ['270101', '270201', '270301'] },
    desc2: '密室之门每日两开，室中玉主枕宝而眠。先到者得宝，同道相助亦有所得。',
  },
  {
    ...{ id: giant.id, name: giant.name, nameRes: 'jumo', nameIcon: 'jumo', enterlv: [giant.opens] },
    ...{ openTime: hoursOf(giant), openType: 0, timeRange: [...giant.hours] },
    ...{ npcId: ['enter', giant.map], fbInfoPanelItems: ['280301', '290601', '251001'] },
    desc2: '荒古巨魔苏醒之时，举服共讨之。每一击皆计积分，榜上有名者得厚赏，赏赐以邮件送达。',
  },
  {
    ...{ id: patrons.id, name: patrons.name, nameRes: 'caishen', nameIcon: 'caishen' },
    ...{ enterlv: [patrons.opens], openTime: hoursOf(patrons), openType: 0, timeRange: [...patrons.hours] },
    ...{ npcId: ['enter', patrons.map], fbInfoPanelItems: ['280301', '290601', '251001'] },
    desc2: '全服侠士每充值一次，财神麾下两位首领便近一步。次数圆满，首领即至，人人皆可讨伐。',
  },
])
