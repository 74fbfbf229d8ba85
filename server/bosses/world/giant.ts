// The giant of the world: all players fight it together, and are ranked by the damage that each has dealt.

import { cheer, LAST_PLACE, prizeOf, worldGiant } from '../../../content/bosses/giants'
import { worldBoss } from '../../../content/world/events'
import { ProtoId } from '../../../protocol/ids'
import { COST_MONEY_TYPE } from '../../../src/config/enums'
import { putForAll, sharedRegion } from '../../base/fights/lairs'
import { sendMail } from '../../base/goods/mail'
import { charge } from '../../base/goods/price'
import { updateStrength } from '../../base/growth/character'
import { findCharacter, medianLevelOnline, notify, tellPlace } from '../../base/people/someone'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import { feature } from '../../feature'
import type { Game } from '../../Game'
import type { Fighter } from '../../world/Fighter'
import type { Range } from '../../world/force'
import type { Monster } from '../../world/Monster'
import { Player } from '../../world/Player'
import type { Region } from '../../world/Region'

declare module '../../base/Role' {
  interface Role {
    /** How often the character has cheered in the run that began at `run`, and its attack before the first cheer. */
    cheers?: { run: number; times: number; attack: Range }
  }
}
declare module '../../disk/Store' {
  interface Kept {
    /** The damage dealt to the giant in this run, by the ids of the players. */
    giant?: Record<string, number>
  }
}

/** Ms until the giant respawns. */
const RESPAWN_MS = 10_000
/** Rows of the ranking that players see. */
const SHOWN = 10

/** The fight on a map, which goes on when the giant falls and respawns. */
interface Fight {
  /** The giant; undefined until it respawns. */
  giant?: Monster | undefined
  /** The damage by each fighter that is in the scores already. */
  noted: Map<Fighter, number>
  /** The sum of all scores as players were last sent the ranking. */
  sentSum?: number
}
const fights = new WeakMap<Region, Fight>()

const isThere = ({ place }: Player): boolean => place.map === worldBoss.map

/** The player's cheers of this run. They outlast a lost connection and a restart, but not leaving the map. */
function cheersOf({ game, role }: Player) {
  const { cheers } = role
  return cheers && cheers.run === runOf(game, worldBoss.id)?.start ? cheers : undefined
}

function summon(region: Region): void {
  const { game } = region
  if (!runOf(game, worldBoss.id) || fights.get(region)?.giant) return
  fights.set(region, {
    giant: putForAll(region, worldGiant, medianLevelOnline(game, worldBoss.opens)),
    noted: new Map(),
  })
}

/**
 * Adds the damage since the last call to the scores. The giant forgets the damage of fighters who leave, but the scores keep
 * it. That of bots doesn't count for the player whom they accompany: he would win by standing there.
 */
function updateScores(game: Game, fight: Fight): void {
  const scores = (game.store.kept.giant ??= {})
  const { harm } = fight.giant ?? {}
  for (const [fighter, done] of harm ?? []) {
    const { master } = fighter
    if (!(master instanceof Player) || master.isBot) continue
    const before = fight.noted.get(fighter) ?? 0
    // less damage than before means that the giant has recovered and forgotten it: all of this is new
    const hasRecovered = done < before
    const added = Math.round(done) - (hasRecovered ? 0 : Math.round(before))
    if (added > 0) scores[master.id] = (scores[master.id] ?? 0) + added
  }
  fight.noted = new Map(harm)
}

const rankingOf = (game: Game): [id: string, score: number][] =>
  Object.entries(game.store.kept.giant ?? {}).sort((a, b) => b[1] - a[1])

/** The state of the event as one player sees it: the ranking, his own place, and the ms until the end. */
function stateFor({ game, id }: Player, ranking: ReturnType<typeof rankingOf>) {
  const index = ranking.findIndex(([playerId]) => playerId === id)
  return {
    damageList: ranking
      .slice(0, SHOWN)
      .map(([playerId, score]) => ({ name: findCharacter(game, playerId)?.fullName ?? '', score })),
    rank: index + 1,
    damage: ranking[index]?.[1] ?? 0,
    time: Math.max(0, (runOf(game, worldBoss.id)?.end ?? 0) - game.date()),
  }
}

function mailPrizes(game: Game): void {
  for (const [place, [id]] of rankingOf(game).entries()) {
    sendMail(game, id, {
      title: 'mail_giant',
      text: ['mail_giant_text', place + 1],
      things: prizeOf(place + 1, findCharacter(game, id)?.lv ?? 1),
    })
    tellPlace(game, id, worldBoss.name, place + 1)
  }
  delete game.store.kept.giant
}

function removeCheers(player: Player): void {
  if (!player.role.cheers) return
  delete player.role.cheers
  updateStrength(player)
}

export default feature({
  *magics(player) {
    const { times, attack } = cheersOf(player) ?? {}
    if (!times || !attack || !isThere(player)) return
    const [least, most] = attack.map(bound => Math.round((bound * cheer.adds * times) / 100))
    yield ['publicAttackValue', `${least},${most}`]
  },

  mapOpened(region) {
    if (region.map === worldBoss.map && !region.owner) summon(region)
  },
  begins(game, id) {
    if (id !== worldBoss.id) return
    delete game.store.kept.giant
    const region = sharedRegion(game, worldBoss.map)
    if (region) summon(region)
  },
  ends(game, id) {
    if (id !== worldBoss.id) return
    const region = sharedRegion(game, worldBoss.map)
    const fight = region && fights.get(region)
    if (region && fight) {
      updateScores(game, fight)
      if (fight.giant) region.leave(fight.giant)
      fights.delete(region)
      for (const player of region.players) player.send(ProtoId.S_169, stateFor(player, rankingOf(game)))
    }
    mailPrizes(game)
  },

  killed(victim) {
    const { region } = victim
    const fight = region && fights.get(region)
    if (!fight || victim !== fight.giant) return
    updateScores(region.game, fight)
    fight.giant = undefined
    for (const player of region.players) notify(player, 'e_giant_back', worldGiant.name)
    region.after(RESPAWN_MS, () => summon(region))
  },

  everySecond(game) {
    const region = sharedRegion(game, worldBoss.map)
    const fight = region && fights.get(region)
    if (!region || !fight) return
    if (fight.giant) updateScores(game, fight)
    if (!region.players.size) return
    const ranking = rankingOf(game)
    // scores only ever rise, so the ranking is unchanged while its sum is
    const sum = ranking.reduce((all, [, score]) => all + score, 0)
    if (sum === fight.sentSum) return
    fight.sentSum = sum
    for (const player of region.players) player.send(ProtoId.S_169, stateFor(player, ranking))
  },

  arrived(player) {
    if (!isThere(player)) removeCheers(player)
  },

  requests: {
    /** The ranking, with the player's own place. */
    [ProtoId.C_169](player) {
      if (!isThere(player)) throw new Refusal('e_map')
      return stateFor(player, rankingOf(player.game))
    },
    /** The prizes by place. */
    [ProtoId.C_171]: ({ lv }) => ({
      list: Array.from({ length: LAST_PLACE }, (_, i) => ({
        minRank: i + 1,
        // 0: all places from here on
        maxRank: i + 1 === LAST_PLACE ? 0 : i + 1,
        itemList: prizeOf(i + 1, lv).map(([id, count]) => ({ id, count })),
      })),
    }),

    /** Cheers: for charms the player's attack rises while he is on this map. */
    [ProtoId.C_170](player) {
      const run = runOf(player.game, worldBoss.id)?.start
      if (!isThere(player) || run === undefined) throw new Refusal('e_map')
      const { times, attack } = cheersOf(player) ?? { times: 0, attack: player.force.attack }
      if (times >= cheer.most) throw new Refusal('e_giant_most')
      charge(player, { coins: cheer.price, kind: COST_MONEY_TYPE.GOLD_ALL })
      player.role.cheers = { run, times: times + 1, attack }
      updateStrength(player)
      notify(player, 'e_giant_cheer', String((times + 1) * cheer.adds))
      return { count: times + 1 }
    },
  },
})
