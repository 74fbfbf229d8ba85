import type { GetWay, Help } from '../../src/ui/tables'
import { potions } from '../drops'
import { rows } from '../rows'
import { way } from '../story/tell'

const hunt: GetWay = [['击败落霞原的妖兽', '前往'], [...way('gotofight', 'm1021', 72, 26)]]

/** Where to get it, for everybody. */
const help = (showId: string, shopId: string, getWay1?: GetWay): Help => ({
  id: showId,
  showId,
  shopId,
  minLv: 1,
  maxLv: 999,
  ...(getWay1 && { getWay1 }),
})

export default rows('HelpCfg', { points: { showId: 'ItemCfg', shopId: 'ShopCfg' } }, [
  ...potions.map(({ id, shopId }) => help(id, shopId, hunt)),
  help('290101', '2', hunt),
  help('290201', '3'),
  help('290302', '4'),
  help('20021', '5'),
])
