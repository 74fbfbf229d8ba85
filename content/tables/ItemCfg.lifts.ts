import { lifts } from '../activities/lifts'
import { rows } from '../rows'
import { systems } from '../systems'
import { item } from './ItemCfg'

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  lifts.map(({ id, title, icon, use, range, system, desc }) =>
    item(id, title, icon, {
      quality: 5,
      canUse: 1,
      needJob: 3,
      needLv: systems[system].opens,
      useAttr: [use],
      useAttrPars: range,
      desc,
    }),
  ),
)
