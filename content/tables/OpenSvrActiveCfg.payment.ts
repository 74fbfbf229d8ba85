// The gift for the first recharge (首充豪礼) as an activity.
import { ACTIVE_IDS, Active_Type } from '../../src/config/enums'
import { rows } from '../rows'

/** In hours: longer than any server exists. */
const ALWAYS = 24 * 365 * 100

export default rows('OpenSvrActiveCfg', [
  {
    id: ACTIVE_IDS.Activity_SC,
    type: Active_Type.openSvr,
    activeName: '首充豪礼',
    activeType: 1,
    showTime: 1,
    endTime: ALWAYS,
  },
])
