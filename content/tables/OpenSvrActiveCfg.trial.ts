// The days on which the trial tower (天关) costs less.
import { Active_Type, ActivityConst } from '../../src/config/enums'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { trialDays } from '../bosses/trial'
import { rows } from '../rows'
import { fromLevel } from '../systems'

/** The day of the server on which it begins, and its length in days. */
const [FIRST_DAY, DAYS] = [2, 3]
const { openType, openPars } = fromLevel('so_tianguan')

export default rows('OpenSvrActiveCfg', [
  {
    id: trialDays,
    hdId: ActivityConst.ACTIVITY_ID,
    activeName: '勇闯天关',
    activeType: 1,
    index: 21,
    type: Active_Type.openSvr,
    showTime: FIRST_DAY,
    endTime: DAYS * 24,
    hfshow: 1,
    openType,
    openPars,
    viewId: PANEL_ID.YongChuangTianGuanView,
    iconLeft: 'tianguan',
    activenameimg: 'tianguan',
    desc: '天关一十八层，层层皆有宝藏。三日之内，以灵符入关只需七五折。',
  },
])
