// The contests of the arenas (巅峰战场, 问鼎天下), with their hours.
import type { Row } from '../../src/config/tables'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { ITEM } from '../items/ids'
import { all, arenas, audition, fifty, fiftySignUp, trio } from '../pvp/arenas'
import { rows } from '../rows'
import { systems } from '../systems'

/** The parts of the battle of fifty (五十人决赛). */
const fiftyParts = [fiftySignUp, audition, fifty]
/** The page of the battle of fifty in the window of the arenas. */
const FIFTY_PAGE = 2

export default rows(
  'ActiveCfg',
  { references: { fbInfoPanelItems: 'ItemCfg', roundOf: 'ActiveCfg' } },
  [...all, trio].map(
    (contest): Row<'ActiveCfg'> => ({
      id: contest.id,
      name: contest.name,
      nameRes: contest.icon,
      nameIcon: contest.icon,
      enterlv: [(contest === trio ? systems.so_wendingtianxia : arenas).opens],
      openType: 1,
      timeRange: contest.hours,
      openTime: contest.when,
      openTimePanel: contest.when,
      npcId: [
        'show',
        contest === trio ? PANEL_ID.Battle3v3Panel : PANEL_ID.BattlePanel,
        ...(fiftyParts.includes(contest) ? [FIFTY_PAGE] : []),
      ],
      fbInfoPanelItems: [FAKE_ITEM.RONGYU, FAKE_ITEM.MONEY_BIND, ITEM.insightPill],
      desc2: contest.desc,
      // the list of activities shows the battle of fifty once, without its first two parts
      ...(fiftyParts.includes(contest) && contest !== fifty && { isHide: 1, roundOf: fifty.id }),
    }),
  ),
)
