// The figures on the map: adds, changes and removes them as the server says.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { MyLog } from '../../core/MyLog'
import { assets } from '../../engine/assets'
import { guard } from '../../engine/faults'
import { fill } from '../../engine/needs'
import { binManager } from '../../needs/binManager'
import { critterManager, type Figure } from '../../needs/critterManager'
import { critterUtils } from '../../needs/critterUtils'
import { MapScene } from '../map/MapScene'
import { BinManager } from './BinManager'
import type { CritterBase } from './CritterBase'
import { CritterType, ModelType } from './CritterConst'
import { CritterManager } from './CritterManager'
import { CritterUtils } from './CritterUtils'
import * as companions from './mapCompanions'
import * as looks from './mapLooks'
import * as relations from './mapRelations'
import * as sight from './mapSight'
import { loadLost } from './ResourceManager'

const bus = EventUtils.instance
const figures = () => CritterManager.instance
const idsOf = (list: { id: string }[]) => list.map(({ id }) => id)

export default feature({
  fills: [
    fill(critterManager, {
      // the callers expect the methods that belong to the figure's type
      getCritter: id => figures().getCritter<CritterBase & Figure>(id),
      getNearCritters: (test, range) => figures().getNearCritters<CritterBase & Figure>(test, range),
    }),
    fill(critterUtils, { getLogicPosDir: CritterUtils.getLogicPosDir }),
    fill(binManager, {
      loadBinConfig: (layer, bytes) => BinManager.getInstance().loadBinConfig(layer, bytes),
      loadActionOrder: bytes => BinManager.getInstance().loadActionOrder(bytes),
      async load(id) {
        const model = BinManager.getInstance().getModel(ModelType.Effect, id)
        const action = model?.actions[0]
        const frames = action?.dirs[0]
        if (!action || !frames?.length) return null
        const sheet = (await assets.picture(RemoveLoadUtils.root + action.sheet)).hold()
        return {
          sheet,
          frames,
          frameTime: model?.frameTime ?? 100,
          glow: model?.glow ?? false,
          release: () => sheet.release(),
        }
      },
    }),
    () => {
      MapScene.inhabitants = figures
    },
  ],

  resumed: loadLost,

  results: {
    // figures come into sight and leave it
    [ProtoId.S_15]: withMessage(message => {
      sight.addUsers(message)
      bus.emit(EventType.ADD_PLAYER, idsOf(message.chrList))
    }),
    [ProtoId.S_16]: withMessage(message => {
      sight.addMonster(message)
      bus.emit(EventType.ADD_MONSTER, idsOf(message.chrList))
    }),
    [ProtoId.S_17]: withMessage(({ chrList }) => {
      for (const drop of chrList) guard(() => companions.addDropItem(drop))
    }),
    [ProtoId.S_18]: withMessage(companions.addEyeParters),
    [ProtoId.S_19]: withMessage(message => {
      for (const { id } of message.chrList) MyLog.log('陷阱A====', id)
      companions.addTraps(message)
    }),
    [ProtoId.S_20]: withMessage(companions.addEyePets),
    [ProtoId.S_456]: withMessage(({ id }) => sight.removeCritter(id)),
    [ProtoId.S_462]: withMessage(message => {
      for (const id of message.list) MyLog.log('陷阱R======', id)
      sight.removeCritters(message)
    }),
    // the time of a pet is over
    [ProtoId.S_741]: withMessage(companions.updatePickPet),

    // items fall to the ground, and are gone again
    [ProtoId.S_501]: withMessage(companions.addDropsItems),
    [ProtoId.S_503]: withMessage(({ id }) => figures().removeCritter(id)),
    // an item that was reserved for its owner is now free for everybody
    [ProtoId.S_524]: withMessage(({ id }) => {
      const drop = figures().getCritterBase(id)
      if (!drop) return
      drop.setAttValue(ATT.net_item_owner, -1)
      bus.emit(EventType.DROP_ITEM_ADDED, id)
    }),
  },

  messages: {
    // a figure changes its shape, and changes back
    [ProtoId.S_23]: ({ id, look }) => looks.doUserTranserform(id, Number(look)),
    [ProtoId.S_24]: ({ id }) => looks.doUserTranserform(id, 0),
    // death, and revival
    [ProtoId.S_604]: ({ id }) => relations.critterDie(id),
    [ProtoId.S_606]: relations.critterReliveResp,
    // a new rank of nobility
    [ProtoId.S_212]: ({ id, lv }) => figures().getCritterBase(id)?.setAttValue(ATT.net_bafulv, lv),
    // new wings, and a new fabao
    [ProtoId.S_706]: looks.updateOtherWing,
    [ProtoId.S_716]: looks.updateOtherFabao,

    // a guild has taken the city; its members' name plates show it
    [ProtoId.S_105]({ id }) {
      GameAPI.me.gongshaHanghuiId = id
      GameAPI.self?.mHead?.updateName()
      // dead players too, since they may be revived
      for (const player of figures().getCritterByType(CritterType.PLAYER)) player.mHead?.updateName()
    },
  },
})
