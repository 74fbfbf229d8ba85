import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { all, arenas, fifty, fiftySignUp } from '../arenas'
import { rows } from '../rows'

export default rows(
  'ActiveCfg',
  { points: { fbInfoPanelItems: 'ItemCfg' } },
  all.map(one => ({
    id: one.id,
    name: one.name,
    nameRes: one.icon,
    nameIcon: one.icon,
    enterlv: [arenas.opens],
    openType: 1,
    timeRange: one.hours,
    openTime: one.when,
    npcId: ['show', PANEL_ID.BattlePanel, ...(one === fifty || one === fiftySignUp ? [2] : [])],
    fbInfoPanelItems: ['280701', '280101', '290601'],
    desc2: one.desc,
    ...(one === fiftySignUp && { isHide: 1 as const }),
  })),
)
