// The player's own data, and the attributes of all figures in sight.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { MsgType } from '../../config/enums'
import { Lang, langOf } from '../../config/Lang'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { fill } from '../../engine/needs'
import { selfData } from '../../needs/selfData'
import { MsgManager } from '../../ui/notices/MsgManager'
import type { Character } from '../figures/Character'
import { CritterManager } from '../figures/CritterManager'
import { updateCritterModel, updateHunHuanEffect } from '../figures/mapLooks'
import { AttrChangeManager } from './AttrChangeManager'
import * as effects from './attributeEffects'
import { CritterNetDataManager } from './CritterNetDataManager'
import { SelfData } from './SelfData'

const bus = EventUtils.instance

/** Sets the player's attack mode, after his request or by the server's decision. */
function changeMode({ mode }: Message<'AttackMode'>): void {
  GameAPI.me.attackMode = mode
  MsgManager.showError('e_pk1', [langOf(`pc_pkname${mode}`)])
  bus.emit(EventType.PKMODE_CHANGE, mode)
}

export default feature({
  fills: [
    fill(selfData, {
      create: () => {
        GameAPI.selfData = new SelfData()
      },
      renew: AttrChangeManager.renew,
    }),
  ],

  prepared(message, self) {
    if (message.playerAttribute) CritterNetDataManager.initPlayerAttrData(message.playerAttribute)
    self.preInit(message)
  },
  looks: (message, self) => self.preInit1(message),
  record(message, self) {
    self.init(message)
    CritterNetDataManager.initMainData(message)
    GameAPI.self = CritterManager.instance.addCritter<Character>(self.id, self.critterData)
    updateCritterModel(self.critterData)
    if (GameAPI.self) updateHunHuanEffect(GameAPI.self)
  },

  messages: { [ProtoId.S_610]: changeMode, [ProtoId.S_611]: changeMode },
  results: {
    // the attributes of a figure have changed
    [ProtoId.S_603]: withMessage(AttrChangeManager.setPlayerAttr),
    [ProtoId.S_618]: withMessage(AttrChangeManager.setPlayerAttr),
    // experience that the player has gained
    [ProtoId.S_27]: withMessage(({ exp }) => {
      const gained = Number(exp)
      if (!(gained > 0)) return
      bus.emit(EventType.PLAY_EXP_ANIMATION, gained)
      MsgManager.showMsg(`${Lang.pc_getitem}经验*${gained}`, MsgType.RIGHT_BOTTOM)
    }),
  },
  attributes: { all: effects.forAll, own: effects.forPlayer, others: effects.forOthers },
})
