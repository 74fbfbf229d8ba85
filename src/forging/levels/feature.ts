// The levels of equipment slots: red dots, and the server's replies. Some other messages about equipment are handled
// here, too.
import { ProtoId } from '../../../protocol/ids'
import { ArrayUtils } from '../../core/ArrayUtils'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { checkItemEnough } from '../../items/things/queries'
import { canRaiseAny, enterReply } from './slots'
import { type SlotTrack, tracks } from './tracks'

const bus = EventUtils.instance

/** A red dot that shows while a slot of the tracks can be raised. */
const dot = (system: string, ...slotTracks: readonly SlotTrack[]): RedDot => ({
  system,
  hint: system,
  isDue: () => canRaiseAny(...slotTracks),
  bag: true,
  money: true,
  events: ['SLOT_RAISED'],
})
/** The red dot of a tab in the window of enchanting, which costs no coins. The window's own dot gives the hint. */
const tabDot = (track: SlotTrack): RedDot => ({
  isDue: () => canRaiseAny(track),
  bag: true,
  events: ['SLOT_RAISED'],
})

/** 强化石, the stone for strengthening. */
const STONE = '251001'
/** The number of stones for which a hint advises strengthening. With fewer, players may be saving for a better chance. */
const STONES_FOR_HINT = 20

export default feature({
  redDots: {
    qianghua: {
      ...dot('so_qianghua', tracks.strengthening),
      // the condition of the hint that `dot` adds
      hints: { so_qianghua: () => checkItemEnough(STONE, STONES_FOR_HINT) },
    },
    juexing: dot('so_juexing', tracks.awakening),
    zhuzai: dot('so_zhuzai', tracks.dominion),
    cuilian: dot('so_cuilian', tracks.tempering),
    lianqi: dot('so_lianbao', tracks.treasures),
    fumo: dot('so_fumo', tracks.enchanting, tracks.starEnchanting),
    zb_fumo: tabDot(tracks.enchanting),
    sx_fumo: tabDot(tracks.starEnchanting),
  },
  events: {
    SLOT_RAISED: ({ from, to }) => AudioManager.playSound(to > from ? SoundName.won : SoundName.lost),
  },
  messages: {
    [ProtoId.S_556]: reply => enterReply(ProtoId.C_556, reply),
    [ProtoId.S_557]: reply => enterReply(ProtoId.C_557, reply),
    [ProtoId.S_558]: reply => enterReply(ProtoId.C_558, reply),
    [ProtoId.S_559]: reply => enterReply(ProtoId.C_559, reply),
    [ProtoId.S_560]: reply => enterReply(ProtoId.C_560, reply),
    [ProtoId.S_338](message) {
      const { container, slot, count } = message
      // for insurance, `lvs` has the number of losses that each slot is still insured against
      for (const entry of GameAPI.me.touBaoList)
        if (entry.weidu === container) ArrayUtils.put(entry.lvs, slot, count)
      bus.emit(EventType.EQUIP_TOUBAO, message)
    },
    [ProtoId.S_574]: message => bus.emit(EventType.EVENT_BAOSHI_KAIKONG, message),
    [ProtoId.S_581]({ shenBingSuitInfos }) {
      if (!shenBingSuitInfos.length) return
      GameAPI.me.shenBingSuitInfos = shenBingSuitInfos
      // one event for each weapon in the list, whichever of them an open page shows
      for (const _ of shenBingSuitInfos) bus.emit(EventType.OLD_SHENBING_REFRESH)
    },
    [ProtoId.S_582]({ moBingSuitInfos }) {
      if (!moBingSuitInfos.length) return
      GameAPI.me.moBingSuitInfos = moBingSuitInfos
      for (const _ of moBingSuitInfos) bus.emit(EventType.OLD_MOBING_REFRESH)
    },
  },
})
