// Halo (光环) and footprints (足迹), raised star by star and visible to everybody.
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { footprintTrack, haloTrack } from '../../src/character/looks/tracks'
import type { Track } from '../../src/cultivation/growth/Track'
import { broadcast } from '../base/broadcast'
import { ladder, starsIn } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

/** The state of a halo or of footprints. */
interface AuraState {
  star: number
  /** The tier whose look is worn; 0 for none. */
  look: number
}
declare module '../base/Role' {
  interface Role {
    halo?: AuraState
    footprints?: AuraState
  }
}

/** What differs between halo and footprints on the server. */
interface Aura {
  track: Track<'GuangHuanCfg'> | Track<'ZujiCfg'>
  field: 'halo' | 'footprints'
  /** The message for all players who see this one. */
  others: ProtoId.S_352 | ProtoId.S_336
}
const halo: Aura = { track: haloTrack, field: 'halo', others: ProtoId.S_352 }
const footprints: Aura = { track: footprintTrack, field: 'footprints', others: ProtoId.S_336 }
const auras = [halo, footprints]

const tierAt = ({ track }: Aura, star: number): number => findRow(track.table, star)?.level ?? 0
const lookOf = ({ role }: Player, { field }: Aura): number => role[field]?.look ?? 0

export default feature({
  parts: auras.map(aura =>
    ladder({
      track: aura.track as Track,
      field: starsIn(aura.field, { star: 0, look: 0 }),
      // the look of the highest tier is replaced by that of the next one
      grown(player, star) {
        if (lookOf(player, aura) === tierAt(aura, star - 1)) show(aura, player, tierAt(aura, star))
      },
      reply: (player, star) => ({ star, look: lookOf(player, aura) }),
    }),
  ),

  looks: ({ role }) => ({
    guangHuanstar: role.halo?.star ?? 0,
    guangHuanHuanHuaId: role.halo?.look ?? 0,
  }),
  record: ({ role }) => ({ zuJiHuanHuaRank: role.footprints?.look ?? 0 }),
  appearance: ({ role }) => ({
    guangHuanHuanHuaRank: role.halo?.look ?? 0,
    zuJiHuanHuaRank: role.footprints?.look ?? 0,
  }),
  matures({ role }) {
    for (const aura of auras) {
      const state = role[aura.field]
      if (state) role[aura.field] = { ...state, look: tierAt(aura, state.star) }
    }
  },

  requests: {
    [ProtoId.C_351]: (player, { tier }) => wear(halo, player, tier),
    // footprints can be taken off, so tier 0 is allowed
    [ProtoId.C_335]: (player, { tier }) => wear(footprints, player, tier, 0),
  },
})

function wear(aura: Aura, player: Player, tier: number, lowest = 1) {
  needSystem(player, aura.track.system)
  const reached = tierAt(aura, player.role[aura.field]?.star ?? 0)
  if (!(tier >= lowest && tier <= reached)) throw new Refusal('e_notget')
  show(aura, player, tier)
  return { tier }
}
function show({ field, others }: Aura, player: Player, look: number): void {
  const state = player.role[field]
  if (!state || state.look === look) return
  player.role[field] = { ...state, look }
  broadcast(player.watchers, others, { id: player.id, look })
}
