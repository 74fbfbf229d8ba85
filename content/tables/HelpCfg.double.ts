// Where players find the items of the double festival (双旦庆典).
import { BOSSES, OPENINGS } from '../../src/events/double/rules'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import type { Help } from '../../src/ui/tables'
import { BELL, STOCKING } from '../events/double'
import { rows } from '../rows'

const help = (id: string, desc: string, tab: string): Help => ({
  id,
  showId: id,
  minLv: 1,
  maxLv: 999,
  desc,
  getWay1: [
    [desc, '前往'],
    ['open', PANEL_ID.SDActivityPanel, `tab=${tab}`],
  ],
})

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  help(STOCKING, '双旦庆典期间，妖兽与首领身上可得', BOSSES),
  help(BELL, '开启双旦庆典的冬礼袜可得', OPENINGS),
])
