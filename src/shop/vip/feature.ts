import { ATT } from '../../config/ATT'
import { MsgType } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { fill } from '../../engine/needs'
import { vipManager } from '../../needs/vipManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import { VipManager } from './VipManager'

export default feature({
  fills: [fill(vipManager, VipManager)],

  attributes: {
    all: {
      [ATT.zanZhuLuckyStatus]: () => EventUtils.instance.emit(EventType.TOVRELXINGYUNXING_UPDATE),
    },
    own: {
      [ATT.attr_hunhuan_lv]() {
        const maps = VipManager.checkPermission('hunHuanMapDesc')
        if (maps) MsgManager.showMsg(`解锁${maps}进入权限`, MsgType.CENTER_BOTTOM)
      },
      [ATT.attr_zuanshi_vip]() {
        if (!VipManager.checkPermission('AutoRecycle')) return
        UserConfigManager.setConfig(UserConst.autoRecycle, 1)
        UserConfigManager.saveGuajiSettings2Svr()
      },
    },
  },
})
