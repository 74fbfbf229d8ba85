// The partner (伙伴), a companion that fights at the player's side.
import type { ReplyOf } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { rows } from '../../core/rowQueries'
import { dotOf } from '../../cultivation/growth/growing'
import { PopManager } from '../../ui/questions/PopManager'
import { CritterManager } from '../../world/figures/CritterManager'
import { addParter } from '../../world/figures/mapCompanions'
import { canRaiseSkin } from './partner'
import { partnerLevels, partnerSkins } from './tracks'

declare module '../../core/events' {
  interface Events {
    /** The partner, its level, its skins or its look may have changed. */
    PARTNER_CHANGE: []
    /** The player has changed whether the partner attacks by itself. */
    PARTNER_CHANGE_ATTACK: []
    /** The status of the player's partner may have changed: it is new, has fused with him (合体), or appears on the map again. */
    PARTNER_CHANGE_HETI: []
    /** The partner or one of its skins has gained a level. */
    PARTNER_UPGRADE: []
    /** The call of the first partner has begun or ended. */
    PARTNER_ACTIVE_STATUS_CHANGE: []
  }
}

const bus = EventUtils.instance

/** Handles the answer to a change of the partner. The log also shows refusals. */
const onAnswer =
  <M>(name: string, run: (message: M) => void) =>
  (result: number, message: M | undefined): void => {
    MyLog.log(`${name}:msg`, message, result)
    if (result === 0 && message) run(message)
  }

function setStatus(status: number): void {
  GameAPI.me.partnerStatus = status
  bus.emit(EventType.PARTNER_CHANGE_HETI)
}

/** The status of a partner at its owner's side, and of one that has fused with him (合体) and isn't on the map. */
const SEPARATE = 0
const FUSED = 1
/** The skin level from which on the partner is visible on the map. */
const SHOWN_FROM = 5

export default feature({
  results: {
    // the state of the player's partner; the server doesn't send this at present
    [ProtoId.S_734]: withMessage(message => {
      MyLog.log('伙伴信息:msg', message)
      const { me } = GameAPI
      me.partnerId = message.lv
      me.partnerAttackType = message.attackType
      me.partnerStatus = message.status
      me.partnerSkinId = Number(message.skinId)
      me.partnerSkinList = message.skinlist
      bus.emit(EventType.PARTNER_CHANGE)
    }),
    [ProtoId.S_731]: onAnswer('伙伴升级', (message: NonNullable<ReplyOf<ProtoId.S_731>>) => {
      GameAPI.me.partnerId = message.lv
      bus.emit(EventType.PARTNER_CHANGE_HETI)
      bus.emit(EventType.PARTNER_CHANGE)
      bus.emit(EventType.PARTNER_UPGRADE)
      PopManager.showPetGet(message)
    }),
    [ProtoId.S_732]: onAnswer('伙伴皮肤升级', (message: NonNullable<ReplyOf<ProtoId.S_732>>) => {
      GameAPI.me.partnerSkinList = message.skinlist
      bus.emit(EventType.PARTNER_CHANGE)
      bus.emit(EventType.PARTNER_UPGRADE)
    }),
    [ProtoId.S_733]: onAnswer('伙伴幻化', ({ id }) => {
      GameAPI.me.partnerSkinId = id
      bus.emit(EventType.PARTNER_CHANGE)
    }),
    [ProtoId.S_735]: onAnswer('伙伴切换攻击模式', ({ attackType }) => {
      GameAPI.me.partnerAttackType = attackType
      bus.emit(EventType.PARTNER_CHANGE_ATTACK)
    }),
    [ProtoId.S_736]: onAnswer('伙伴合体/分体', ({ status }) => {
      setStatus(status)
      if (status === FUSED) AudioManager.playSound(SoundName.roar)
    }),
  },
  redDots: {
    petUp: dotOf(partnerLevels, { events: [EventType.PARTNER_CHANGE] }),
    petSkinUp: dotOf(partnerSkins, {
      // the hint of this system is about the partner's level
      hint: null,
      isDue: () => rows('HuoBanSkinCfg').some(({ id }) => canRaiseSkin(id)),
      events: [EventType.PARTNER_CHANGE],
    }),
  },
  messages: {
    [ProtoId.S_740](partner) {
      const { chrId: owner, status, skinId, skinlist } = partner
      if (status !== SEPARATE) CritterManager.instance.removeCritter(partner.id)
      else {
        const skin = skinlist.find(({ id }) => id === skinId)
        if (skin && skin.lv >= SHOWN_FROM) addParter(partner)
      }
      // The message may be about another player's partner. `partnerStatus` has only these two values.
      if (owner === GameAPI.selfId && (status === SEPARATE || status === FUSED)) setStatus(status)
    },
  },
})
