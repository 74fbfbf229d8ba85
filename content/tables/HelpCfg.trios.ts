// Where players buy the order for one more fight of three against three (问鼎令).
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { TRIO_ORDER } from '../pvp/arenas'
import { rows } from '../rows'
import { help } from './HelpCfg'

/** The page of the arenas' shop in their window. */
const SHOP = 6

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  help(TRIO_ORDER, {
    desc: '竞技商店以荣誉出售，每日三枚。',
    getWay1: [
      ['竞技商店', '前往'],
      ['open', PANEL_ID.BattlePanel, SHOP],
    ],
  }),
])
