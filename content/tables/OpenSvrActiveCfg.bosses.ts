// The days after the opening of a server on which bosses drop more (神装首领).
import { Active_Type, ActivityConst } from '../../src/config/enums'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { fromLevel } from '../systems'
import { bossFeast } from '../world/events'

/** The day of the server on which it begins, and its length in days. */
const [FIRST_DAY, DAYS] = [4, 4]
const { openType, openPars } = fromLevel('so_xuanshangBOSS')

export default rows('OpenSvrActiveCfg', [
  {
    id: bossFeast,
    hdId: ActivityConst.ACTIVITY_ID,
    activeName: '神装首领',
    activeType: 1,
    index: 20,
    type: Active_Type.openSvr,
    showTime: FIRST_DAY,
    endTime: DAYS * 24,
    hfshow: 1,
    viewId: PANEL_ID.ShenZhuangBossView,
    iconLeft: 'boss',
    activenameimg: 'boss',
    openType,
    openPars,
    desc: '四日之内，各地首领身上的装备、秘籍与奇珍出现的机会提高一半。',
  },
])
