// Memberships (VIP): the player's levels, gifts and red dots.
import { ATT } from '../../config/ATT'
import { MsgType } from '../../config/enums'
import { UserConst } from '../../config/UserConst'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { fill } from '../../engine/needs'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { vipManager } from '../../needs/vipManager'
import { TASK_TYPE } from '../../tasks/records/taskConst'
import { MsgManager } from '../../ui/notices/MsgManager'
import { isAnyDue, requestGifts, unlockGifts } from './gifts'
import { Luck, MembershipType } from './rights'
import { updateRingHint } from './rings'
import { stepToClaim } from './slaying'
import { VipManager } from './VipManager'

export default feature({
  fills: [fill(vipManager, VipManager)],

  record(_message, self) {
    self.vipStatus = [...self.vipBuyStatus]
    unlockGifts(MembershipType.VIP, VipManager.levelOn(MembershipType.VIP))
  },

  attributes: {
    all: {
      [ATT.zanZhuLuckyStatus]: () => EventUtils.instance.emit(EventType.TOVRELXINGYUNXING_UPDATE),
    },
    own: {
      [ATT.net_vip]({ newValue }) {
        unlockGifts(MembershipType.VIP, Number(newValue))
        requestGifts(MembershipType.VIP, () =>
          RedPointManager.getInstance().checkRedPointById(RedPointId.vipRights),
        )
      },
      [ATT.attr_hunhuan_lv]({ newValue, oldValue }) {
        unlockGifts(MembershipType.SOUL_RING, Number(newValue))
        const maps = VipManager.checkPermission('hunHuanMapDesc')
        // some rings open no further map
        if (
          maps &&
          maps !== VipManager.getVipData(Number(oldValue), MembershipType.SOUL_RING)?.hunHuanMapDesc
        )
          MsgManager.showMsg(`解锁${maps}进入权限`, MsgType.CENTER_BOTTOM)
      },
      // who buys the diamond sponsorship gets automatic recycling switched on
      [ATT.attr_zuanshi_vip]() {
        if (!VipManager.checkPermission('AutoRecycle')) return
        UserConfigManager.setConfig(UserConst.autoRecycle, 1)
        UserConfigManager.saveGuajiSettings2Svr()
      },
    },
  },

  redDots: {
    vipRights: { system: 'so_tequan', isDue: isAnyDue, attributes: [ATT.net_vip], money: true },
    hunHuan: { system: 'so_tequan', isDue: updateRingHint, attributes: [ATT.attr_hunhuan_lv], money: true },
    tovrelXingyunxing: {
      isDue: () => VipManager.attribute(ATT.zanZhuLuckyStatus) === Luck.WAITS,
      attributes: [ATT.zanZhuLuckyStatus],
    },
    tumorenwu: {
      system: 'so_tumorenwu',
      hint: 'so_tumorenwu',
      isDue: () => stepToClaim() !== undefined,
    },
  },
  events: {
    // a finished task may complete a step
    [EventType.TASK_REMOVE](task) {
      if (task?.config.type === TASK_TYPE.TASK_TULONG)
        RedPointManager.getInstance().checkRedPointById(RedPointId.tumorenwu)
    },
  },
})
