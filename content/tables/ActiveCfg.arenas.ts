import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { ITEM } from '../items/ids'
import { all, arenas, audition, fifty, fiftySignUp, trio } from '../pvp/arenas'
import { rows } from '../rows'
import { systems } from '../systems'

/** The rounds of the great battle. */
const great = [fiftySignUp, audition, fifty]

export default rows(
  'ActiveCfg',
  { references: { fbInfoPanelItems: 'ItemCfg', roundOf: 'ActiveCfg' } },
  [...all, trio].map(one => ({
    id: one.id,
    name: one.name,
    nameRes: one.icon,
    nameIcon: one.icon,
    enterlv: [(one === trio ? systems.so_wendingtianxia : arenas).opens],
    openType: 1,
    timeRange: one.hours,
    openTime: one.when,
    openTimePanel: one.when,
    npcId: [
      'show',
      one === trio ? PANEL_ID.Battle3v3Panel : PANEL_ID.BattlePanel,
      ...(great.includes(one) ? [2] : []),
    ],
    fbInfoPanelItems: [FAKE_ITEM.RONGYU, FAKE_ITEM.MONEY_BIND, ITEM.insightPill],
    desc2: one.desc,
    ...(great.includes(one) && one !== fifty && { isHide: 1 as const, roundOf: fifty.id }),
  })),
)
