// Messages about levels and counters that belong to no single window. They are kept in the player's record.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { ItemIndex } from '../../items/things/ItemConst'

const bus = EventUtils.instance

/** The picture font in which the gain of an attribute flies up, by the attribute's id. All others use "t". */
const GAIN_FONTS = new Map([
  ['hpValue', 'h'],
  ['baoJiShangHaiValue', 'b'],
  ['vereDiBaoShangValue', 'y'],
  ['vereDiAttackValue', 'z'],
])

/** Reports a change that no window waits for at present: the page of the holy beasts redraws by its track. */
const onHolyBeastChange = () => bus.emit(EventType.SHENG_SHOU_CHANGE)

export default feature({
  attributes: {
    all: {
      [ATT.longmian_lv]: () => bus.emit(EventType.LONGMIAN_LV_CHANGE),
    },
    own: { [ATT.shengshouLv]: onHolyBeastChange, [ATT.shengshouExp]: onHolyBeastChange },
  },

  messages: {
    // the forms of the mystic blade that the player has used; the server doesn't send this at present
    [ProtoId.S_531]: ({ useItems }) => GameAPI.setPlayerValue(ATT.net_xuanbing_useItem, useItems),
    [ProtoId.S_255]({ experienceGear, experienceTime }) {
      GameAPI.setPlayerValue(ATT.experienceGear, Number(experienceGear))
      GameAPI.setPlayerValue(ATT.experienceTime, Number(experienceTime))
      // the lent ring of speed is drawn in the slot of the player's own ring
      bus.emit(EventType.WEIDUI_CHANGE, [ItemIndex.equipNormal])
    },
    [ProtoId.S_306]({ count }) {
      GameAPI.me.duiHuanCount = count
      bus.emit(EventType.ZUANSHI_DUIHUAN)
    },
    [ProtoId.S_233]({ step }) {
      GameAPI.me.chaozhiGiftIndex = step
      bus.emit(EventType.CHAOZHI_GIFT_CHANGE)
    },
    [ProtoId.S_348]: message => GameAPI.me.updateOnlineRewardStatus(message),

    // attributes that the player gains for defeated monsters
    [ProtoId.S_580]({ count, totalCount, magics }) {
      for (const { attribute, amount } of magics)
        bus.emit(EventType.FLY_TULONG, {
          count,
          totalcount: totalCount,
          value: MagicManager.getMagicAttrTxt(attribute, amount, { onlyValue: true }),
          fontName: GAIN_FONTS.get(attribute) ?? 't',
        })
    },
  },
})
