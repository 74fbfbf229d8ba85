import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { systems } from '../systems'
import {
  firstSiege,
  flagSpoils,
  flagWar,
  realmSiege,
  siege,
  sixPaths,
  spoils,
  type Thing,
  type War,
  wars,
} from '../wars'

const WEEKLY = 10
const ON_DAY = 5

/** What one can win there. */
const prizesOf = (war: War): Thing[] => {
  if (war === sixPaths) return [['280701', 1]]
  return war === flagWar ? flagSpoils(1) : spoils(true, 1)
}

const all = wars.map(war => ({
  id: war.id,
  name: war.name,
  nameRes: war.icon,
  nameIcon: war.icon,
  enterlv: [systems[war.system].opens],
  mapId: [war.map],
  openType: WEEKLY,
  timeRange: war.hours,
  openTime: war.when,
  openTimePanel: war.when,
  npcId: ['show', PANEL_ID.BayedatingPanel, `tab=${war.tab}`],
  fbInfoPanelItems: prizesOf(war).map(([item]) => item),
  desc2: war.desc,
}))

export default rows('ActiveCfg', { points: { fbInfoPanelItems: 'ItemCfg', mapId: 'MapCfg' } }, [
  ...all.map(row => ({ ...row, activeDay: row.id === realmSiege.id ? 7 : row.id === siege.id ? 4 : 0 })),
  {
    id: firstSiege.id,
    name: siege.name,
    nameRes: siege.icon,
    nameIcon: siege.icon,
    enterlv: [systems[siege.system].opens],
    mapId: [siege.map],
    openType: ON_DAY,
    timeRange: firstSiege.hours,
    isHide: 1,
  },
])
