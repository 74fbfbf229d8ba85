// The bonfire in the desert (大漠篝火), with its hours.
import { bonfire, prizesFor } from '../pvp/bonfire'
import { rows } from '../rows'

const when = `每日 ${bonfire.hours.join('、')}`

// the level only decides how many there are
const prizesOfWinner = prizesFor(bonfire.opens, 1)

export default rows('ActiveCfg', { references: { fbInfoPanelItems: 'ItemCfg', mapId: 'MapCfg' } }, [
  {
    id: bonfire.id,
    name: bonfire.name,
    nameRes: 'huoba',
    nameIcon: 'huoba',
    enterlv: [bonfire.opens],
    openTime: when,
    openTimePanel: when,
    openType: 0,
    timeRange: [...bonfire.hours],
    npcId: ['enter', bonfire.map],
    mapId: [bonfire.map],
    fbInfoPanelItems: prizesOfWinner.map(([item]) => item),
    desc2: '大漠深处，刀剑入鞘。拾来引火草，投进篝火中，火势越旺，围坐的人所得越多。',
  },
])
