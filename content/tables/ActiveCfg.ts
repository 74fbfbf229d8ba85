import { rows } from '../rows'
import { systems } from '../systems'

// What happens at its hour. The server has a feature for each, which asks `runOf` whether it is time.

/** Newcomers find their way first. */
const enterlv = [systems.so_kfhuodong.opens]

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
])
