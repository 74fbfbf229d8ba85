// The items that raise a system by whole levels at once (直升卡).
import { EVERY_JOB } from '../../src/config/enums'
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
      needJob: EVERY_JOB,
      needLv: systems[system].opens,
      useAttr: [use],
      useAttrPars: range,
      desc,
    }),
  ),
)
