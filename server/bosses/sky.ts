// The sky tower (通天塔): defeating the ruler of a layer in time opens the next one.

import {
  CHEST,
  chests,
  daily,
  FIGHT_SECONDS,
  LAYERS_FOR_RANKING,
  type Layer,
  layers,
  PATTERN_GAIN,
  rulerId,
  TOP,
} from '../../content/bosses/skyTower'
import { gearSets } from '../../content/items/sets'
import { ProtoId } from '../../protocol/ids'
import { PATTERN } from '../../src/bosses/sky/pattern'
import { ATT } from '../../src/config/ATT'
import { ItemIndex } from '../../src/items/things/ItemConst'
import { closeLater, openCopy, sendOut, spawnAtLevel } from '../base/fights/instances'
import { sendOutcome } from '../base/fights/outcomes'
import { giveAll } from '../base/goods/bag'
import { deliver, sendOrAddTo } from '../base/goods/mail'
import { changeAndTell } from '../base/growth/attributes'
import { godlyStrength, vereDiAttack } from '../base/growth/godlyAttack'
import { boards, rankingOf } from '../base/people/ranks'
import { findCharacter } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import type { Role } from '../base/Role'
import { feature } from '../feature'
import { tell } from '../world/attributes'
import { openDay } from '../world/calendar'
import { endCopy } from '../world/copies'
import type { Monster } from '../world/Monster'
import type { Player } from '../world/Player'
import type { Region } from '../world/Region'
import { needFlyOut, needSystem, standingOf } from '../world/rules'

/** The states of the daily reward. A chest is never `DUE`: clients know by the cleared layers if it can be opened. */
const [NONE, DUE, TAKEN] = [0, 1, 2]
/** How a fight ended. */
const [LOST, WON] = [0, 1]

declare module '../base/Role' {
  interface Role {
    /** How many layers the character has cleared, the state of its daily reward, and the ids of the chests it has opened. */
    sky?: { layers: number; status: number; opened: string[] }
  }
}
declare module '../disk/Store' {
  interface Kept {
    /** The last day for which the leader of the ranking has got his prize. */
    skyDay?: number
  }
}

const MAPS = new Set(layers.map(({ hall }) => hall.map))
/** The id of the tower's ranking. */
export const BOARD = '15'
/** Ms added to the time of a fight for loading the map. */
const LOADING_MS = 5_000

const isAtTop = ({ sky }: Role): boolean => (sky?.layers ?? 0) >= TOP
const climbOf = ({ role }: Player) => role.sky ?? { layers: 0, status: NONE, opened: [] }

/** Sets how many layers the player has cleared, from the lowest up. */
export function setClearedLayers(player: Player, cleared: number): void {
  const { status, opened } = climbOf(player)
  changeAndTell(player, () => {
    // the first layer also brings the first daily reward
    player.role.sky = { layers: cleared, status: cleared ? status || DUE : NONE, opened }
  })
}

// ---- the fight ----

interface Fight {
  layer: Layer
  ruler: Monster
  /** The date at which the player has lost. */
  until: number
  end?: typeof LOST | typeof WON
}
const fights = new WeakMap<Region, Fight>()

const recordOf = (player: Player) => {
  const climb = climbOf(player)
  const rewards = chests.map(({ id }) => ({
    id: Number(id),
    status: climb.opened.includes(id) ? TAKEN : NONE,
  }))
  return { layers: climb.layers, status: climb.status, rewards }
}

function settle(region: Region, fight: Fight, end: typeof LOST | typeof WON): void {
  fight.end = end
  for (const player of region.players) {
    if (end === WON) win(player, fight.layer)
    // a dead player couldn't enter the next fight
    if (player.isDead) player.revive()
    sendOutcome(player, ProtoId.S_185, { ...recordOf(player), state: end }, region)
  }
  closeLater(region)
}

function win(player: Player, { index, reward }: Layer): void {
  // each layer is rewarded once
  if (index !== climbOf(player).layers + 1) return
  setClearedLayers(player, index)
  deliver(player, {
    title: '通天塔奖励',
    text: `少侠，您通过通天塔第${index}层时行囊已满，奖励随信送上，请查收。`,
    things: reward,
  })
}

function begin(region: Region, layer: Layer): void {
  const [x, y] = layer.hall.post
  const ruler = spawnAtLevel(region, rulerId(layer.hall), { x, y }, layer.lv)
  const time = FIGHT_SECONDS * 1000 + LOADING_MS
  const fight: Fight = { layer, ruler, until: region.game.date() + time }
  fights.set(region, fight)
  region.after(time, () => {
    if (fight.end !== undefined) return
    region.leave(fight.ruler)
    settle(region, fight, LOST)
    // nobody can return to the empty hall
    endCopy(region)
  })
}

// ---- the ranking ----

/** The container of the worn wild beasts. */
const BEASTS = gearSets.beasts.container

function tellAttack(player: Player): void {
  const { attack, attackRate, cutRate } = godlyStrength(player)
  tell(player, {
    [ATT.vereDiAttackValue]: attack,
    [ATT.vereDiAttackRate]: attackRate,
    [ATT.vereDiQieGeRate]: cutRate,
  })
}

boards.set(BOARD, {
  isForPlayers: true,
  order: (a, b) => climbOf(b).layers - climbOf(a).layers || vereDiAttack(b) - vereDiAttack(a),
  isPlaced: player => climbOf(player).layers >= LAYERS_FOR_RANKING,
  detailsOf(player) {
    const { layers: lv } = climbOf(player)
    return lv ? { lv, count: vereDiAttack(player) } : undefined
  },
})

export default feature({
  conditions: { skyLayers: player => climbOf(player).layers },
  prepare(player) {
    const fight = player.region && fights.get(player.region)
    const until = fight?.end === undefined ? fight?.until : undefined
    return { tongTianTaDataInfo: { ...recordOf(player), ...(until && { until }) } }
  },
  attributes: { [ATT.tongTianTaRate]: role => (isAtTop(role) ? PATTERN_GAIN : 0) },
  appearance: ({ role }) => ({ tongTianWen: isAtTop(role) ? 1 : 0 }),
  everyTurn(player) {
    if (isAtTop(player.role)) player.buffs.keep(PATTERN.buff)
  },
  entered(player) {
    // the player came back after the fight, whose outcome he has been sent
    if (player.region && fights.get(player.region)?.end !== undefined) sendOut(player)
  },
  dressed(player, container) {
    if (container === ItemIndex.vereDiEquip || container === BEASTS) tellAttack(player)
  },

  newDay({ role: { sky } }) {
    if (sky?.layers) sky.status = DUE
  },
  /**
   * At midnight, mails a chest to the leader of the ranking. After days without the server he gets one for each of them:
   * nobody can have overtaken him.
   */
  everySecond(game) {
    const { kept } = game.store
    const today = openDay(game)
    const days = today - (kept.skyDay ?? today)
    kept.skyDay = today
    const [leader] = days > 0 ? rankingOf(game, BOARD) : []
    const player = leader && findCharacter(game, leader.id)
    if (!player) return
    const text = `少侠，您以第${leader.lv}层位居通天塔榜首，特赠宝匣，请查收。`
    sendOrAddTo(player, { title: '通天塔每日第一名', text, things: [[CHEST, days]] })
  },

  killed(victim) {
    const { region } = victim
    const fight = region && fights.get(region)
    if (region && fight?.ruler === victim && fight.end === undefined) settle(region, fight, WON)
  },

  requests: {
    /** Enters the next layer. */
    [ProtoId.C_187](player, { layer: index }) {
      needSystem(player, 'so_tongtianta')
      const layer = layers[index - 1]
      if (!layer || index !== climbOf(player).layers + 1) throw new Refusal('e_sky_layer')
      if (player.isDead) throw new Refusal('e_dead')
      if (standingOf(player).verediLv < layer.land) throw new Refusal('e_sky_land', layer.land)
      // from hall to hall the player may go on, though transfers don't lead out of them
      if (!MAPS.has(player.place.map)) needFlyOut(player)
      const fight = player.region && fights.get(player.region)
      // the player is in that fight already
      if (fight?.layer === layer && fight.end === undefined) return
      openCopy(layer.hall.map, [player], region => begin(region, layer))
    },

    /** Claims the reward of the day. */
    [ProtoId.C_188](player) {
      const { sky } = player.role
      const due = daily.find(({ from, to }) => sky && sky.layers >= from && sky.layers <= to)
      if (!sky || sky.status !== DUE || !due) throw new Refusal('e_sky_daily')
      giveAll(player, due.reward)
      sky.status = TAKEN
      return { status: TAKEN }
    },

    /** Opens a chest. */
    [ProtoId.C_189](player, { id }) {
      const { sky } = player.role
      const chest = chests.find(({ id: chestId }) => chestId === String(id))
      if (!sky || !chest || sky.layers < chest.layers || sky.opened.includes(chest.id))
        throw new Refusal('e_sky_chest')
      giveAll(player, chest.reward)
      sky.opened.push(chest.id)
      return { id, status: TAKEN }
    },
  },
})
