// Where players find the items of the double festival (双旦庆典).
import { BOSSES, OPENINGS } from '../../src/events/double/rules'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import type { Help } from '../../src/ui/tables'
import { BELL, STOCKING } from '../events/double'
import { rows } from '../rows'
import { help } from './HelpCfg'

const onPage = (tab: string, desc: string): Partial<Help> => ({
  desc,
  getWay1: [
    [desc, '前往'],
    ['open', PANEL_ID.SDActivityPanel, `tab=${tab}`],
  ],
})

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  help(STOCKING, onPage(BOSSES, '双旦庆典期间，妖兽与首领身上可得')),
  help(BELL, onPage(OPENINGS, '开启双旦庆典的冬礼袜可得')),
])
