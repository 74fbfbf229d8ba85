// Where players buy the items that pay for the lucky wheels (转盘).
import { ACTIVE_IDS } from '../../src/config/enums'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import type { GetWay } from '../../src/ui/tables'
import { FIRECRACKER, TICKET } from '../events/wheels'
import { rows } from '../rows'
import { help } from './HelpCfg'

interface Shop {
  panel: PANEL_ID
  /** The id of the activity that sells the item, whose page opens. */
  activity: string
  /** The id of the hall to which the activity belongs. */
  hall: string
}
const wayTo = ({ panel, activity, hall }: Shop, desc: string): GetWay => [
  [desc, '前往'],
  ['open', panel, `hdId=${hall}&tab=${activity}`],
]

const offers = { panel: PANEL_ID.ActivityPanel, hall: 'huodong02' }
const weekendShop: Shop = { ...offers, activity: 'yy_zpzg' }
const shopOfFirstDays: Shop = { ...offers, activity: 'kf_hypz' }
const newYearShop: Shop = {
  panel: PANEL_ID.NewYearPanel,
  hall: ACTIVE_IDS.Activity_lxdy,
  activity: 'kf_dwzg',
}
const AT_WEEKENDS = '周末的好运铺子有售'
const IN_NEW_YEAR = '新春佳节的新春好运有售'

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  help(TICKET, {
    desc: AT_WEEKENDS,
    getWay1: wayTo(weekendShop, AT_WEEKENDS),
    getWay2: wayTo(shopOfFirstDays, '新服头三日的好运铺子有售'),
    getWay3: wayTo(newYearShop, IN_NEW_YEAR),
  }),
  help(FIRECRACKER, { desc: IN_NEW_YEAR, getWay1: wayTo(newYearShop, IN_NEW_YEAR) }),
])
