// Wings (翅膀) and fabao (法宝), which follow the same rules: stars and tiers, skins, bonds, and a look that everybody
// sees.
import { findRow, table } from '../../content/tables'
import type { BondMember, ChosenLook, IntId } from '../../protocol/codec'
import { ProtoId } from '../../protocol/ids'
import {
  fabao as fabaoTrack,
  LookKind,
  type WornTrack,
  wing as wingTrack,
} from '../../src/character/wings/tracks'
import { broadcast } from '../base/broadcast'
import { updateStrength } from '../base/growth/character'
import { magicsOfRow, payForRow, payForStep } from '../base/growth/climb'
import { ladder } from '../base/growth/ladder'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Magic } from '../world/force'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'
import { leaveShape } from './shapes'

/** The state of a player's wings or fabao. */
interface WornState {
  tier: number
  star: number
  /** The chosen look: a `LookKind`, and the tier or the id of the skin. */
  look?: readonly [kind: number, id: number]
  skins?: number[]
  /** The levels of the unlocked members of bonds, by "bond_member". */
  bonds?: Record<string, number>
}
declare module '../base/Role' {
  interface Role {
    wings?: WornState
    fabao?: WornState
  }
}

/** What differs between wings and fabao on the server. */
interface Wearable {
  track: WornTrack
  system: 'so_chibang' | 'so_fabao'
  field: 'wings' | 'fabao'
  /** The message about a new look for all players who see this one, and that for himself. */
  others: ProtoId.S_706 | ProtoId.S_716
  own: ProtoId.S_702 | ProtoId.S_712
}
const wings: Wearable = {
  track: wingTrack,
  system: 'so_chibang',
  field: 'wings',
  others: ProtoId.S_706,
  own: ProtoId.S_702,
}
const fabao: Wearable = {
  track: fabaoTrack,
  system: 'so_fabao',
  field: 'fabao',
  others: ProtoId.S_716,
  own: ProtoId.S_712,
}
const kinds = [wings, fabao]
const NONE: WornState = { tier: 0, star: 0 }
/** The system of the bonds (羁绊). */
const bondSystemOf = ({ system }: Wearable): string => `${system}jiban`

const worn = ({ role }: Player) => {
  const [wingKind, wingLook] = role.wings?.look ?? [0, 0]
  const [fabaoKind, fabaoLook] = role.fabao?.look ?? [0, 0]
  return {
    wingHuanHuaType: wingKind,
    wingHuanHuaId: wingLook,
    faBaoHuanHuaType: fabaoKind,
    faBaoHuanHuaId: fabaoLook,
  }
}
const bondsOf = ({ bonds = {} }: WornState) =>
  Object.entries(bonds).map(([key, lv]) => {
    const [bond = 0, member = 0] = key.split('_').map(Number)
    return { bond, member, lv }
  })

/** The ladder of tiers and stars. */
const stars = (wearable: Wearable) => {
  const { track, field, own } = wearable
  return ladder({
    track: track.steps,
    field: {
      // a single branch without a name
      branches: role => (role[field] ? [''] : []),
      get: role => role[field]?.star ?? 0,
      set(role, star) {
        role[field] = { ...role[field], star, tier: table(track.ladder)[star]?.type ?? 0 }
      },
    },
    // the request names the tier of the next star, so that a late repetition doesn't pay for a new tier
    needs(_player, star, _branch, { tier: requestedTier }) {
      if (table(track.ladder)[star + 1]?.type !== requestedTier) throw new Refusal('e_param')
    },
    // the look of the tier is replaced by that of the next one
    grown(player, star) {
      const state = player.role[field]
      // the row before the first star is of tier 1, too, but the player had no look then
      const formerTier = star > 1 ? (table(track.ladder)[star - 1]?.type ?? 0) : 0
      const [kind, look] = state?.look ?? [LookKind.TIER, 0]
      const showsFormerTier = kind === LookKind.TIER && look === formerTier
      if (state && state.tier > formerTier && showsFormerTier)
        player.send(own, show(wearable, player, state, [LookKind.TIER, state.tier]))
    },
    reply: ({ role }, star) => ({ tier: role[field]?.tier, star }),
  })
}

export default feature({
  parts: kinds.map(stars),

  looks(player) {
    const wingState = player.role.wings ?? NONE
    const fabaoState = player.role.fabao ?? NONE
    return {
      ...worn(player),
      wingType: wingState.tier,
      wingStar: wingState.star,
      wingSkins: wingState.skins ?? [],
      wingFetters: bondsOf(wingState),
      faBaoType: fabaoState.tier,
      faBaoStar: fabaoState.star,
      faBaoSkins: fabaoState.skins ?? [],
      faBaoFetters: bondsOf(fabaoState),
    }
  },
  appearance: worn,
  *magics({ role }) {
    for (const { track, field } of kinds) if (role[field]) yield* gains(track, role[field])
  },

  matures({ role }) {
    // the ladders in `parts` have set the tiers already
    for (const { field } of kinds) {
      const state = role[field]
      if (state) role[field] = { ...state, look: [LookKind.TIER, state.tier] }
    }
  },

  requests: {
    [ProtoId.C_702](player, request) {
      const look = wear(wings, player, request)
      // a shape would hide the wings, but not the fabao that floats beside it
      leaveShape(player)
      return look
    },
    [ProtoId.C_703]: (player, request) => gainSkin(wings, player, request),
    [ProtoId.C_704]: (player, request) => raiseMember(wings, player, request),
    [ProtoId.C_705]: (player, request) => unlockMember(wings, player, request),
    [ProtoId.C_712]: (player, request) => wear(fabao, player, request),
    [ProtoId.C_713]: (player, request) => gainSkin(fabao, player, request),
    [ProtoId.C_714]: (player, request) => raiseMember(fabao, player, request),
    [ProtoId.C_715]: (player, request) => unlockMember(fabao, player, request),
  },
})

/** The state of the player's wings or fabao. Refuses players who have none yet. */
function needWorn({ system, field }: Wearable, player: Player): WornState {
  needSystem(player, system)
  const state = player.role[field]
  if (!state) throw new Refusal('e_notget')
  return state
}

function wear(wearable: Wearable, player: Player, { kind, look }: ChosenLook) {
  const state = needWorn(wearable, player)
  const hasIt = kind === LookKind.TIER ? look >= 1 && look <= state.tier : state.skins?.includes(look)
  if (![LookKind.TIER, LookKind.SKIN].includes(kind) || !hasIt) throw new Refusal('e_notget')
  return show(wearable, player, state, [kind, look])
}
function show(
  { others }: Wearable,
  player: Player,
  state: WornState,
  [kind, look]: readonly [number, number],
): ChosenLook {
  state.look = [kind, look]
  broadcast(player.watchers, others, { id: player.id, kind, look })
  return { kind, look }
}

function gainSkin(wearable: Wearable, player: Player, { id }: IntId): IntId {
  needSystem(player, wearable.system)
  const skin = findRow(wearable.track.skins, id)
  if (!skin) throw new Refusal('e_param')
  const state = player.role[wearable.field] ?? { ...NONE }
  if (state.skins?.includes(id)) throw new Refusal('e_got')
  payForRow(player, skin)
  state.skins = [...(state.skins ?? []), id]
  player.role[wearable.field] = state
  updateStrength(player)
  return { id }
}

/** Unlocks a member of a bond. */
function unlockMember(wearable: Wearable, player: Player, { bond, member }: BondMember) {
  const state = needWorn(wearable, player)
  needSystem(player, bondSystemOf(wearable))
  const first = findRow(wearable.track.bonds, bond, member, 0)
  if (!first) throw new Refusal('e_param')
  const key = `${bond}_${member}`
  if (state.bonds?.[key] !== undefined) throw new Refusal('e_got')
  // a member is a tier or a skin, which the player needs first
  const isReady =
    (first.lvlimit !== undefined && state.tier >= first.lvlimit) ||
    (first.skinlimit !== undefined && state.skins?.includes(first.skinlimit))
  if (!isReady) throw new Refusal('e_notget')
  return setBond(player, state, key, 0)
}
/** Raises a member of a bond. */
function raiseMember(wearable: Wearable, player: Player, { bond, member }: BondMember) {
  const state = needWorn(wearable, player)
  needSystem(player, bondSystemOf(wearable))
  const key = `${bond}_${member}`
  const level = state.bonds?.[key]
  if (level === undefined) throw new Refusal('e_notget')
  const { bonds } = wearable.track
  payForStep(player, findRow(bonds, bond, member, level), findRow(bonds, bond, member, level + 1))
  return setBond(player, state, key, level + 1)
}
/** Stores the level of a member, and returns the message about it. */
function setBond(player: Player, state: WornState, key: string, level: number) {
  state.bonds = { ...state.bonds, [key]: level }
  updateStrength(player)
  return bondsOf({ ...NONE, bonds: { [key]: level } })[0] ?? null
}

/** The attributes of skins and bonds. */
function* gains(track: WornTrack, { skins = [], bonds = {} }: WornState): Iterable<Magic> {
  for (const id of skins) {
    const skin = findRow(track.skins, id)
    yield* magicsOfRow(skin)
    yield* magicsOfRow(findRow('FakeSkillCfg', skin?.skillId ?? ''))
  }
  for (const [key, level] of Object.entries(bonds)) yield* magicsOfRow(findRow(track.bonds, key, level))
  // a bond has three members (-1: not unlocked yet), and its skills need a number of stars of each
  for (const { type, star: needed, skillId } of table(track.bondSkills)) {
    const levels = [0, 1, 2].map(member => bonds[`${type}_${member}`] ?? -1)
    if (Math.min(...levels) >= needed) yield* magicsOfRow(findRow('FakeSkillCfg', skillId))
  }
}
