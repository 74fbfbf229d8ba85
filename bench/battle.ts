// Measures the drawing of the largest battle, with fifty players on one screen.
import { setTimeout } from 'node:timers/promises'
import { CROWD, fifty } from '../content/pvp/arenas'
import { contestsOf } from '../server/base/fights/Contest'
import { startNow } from '../server/base/schedule'
import { signUpForFifty } from '../server/pvp/battle/fields'
import type { Player } from '../server/world/Player'
import { openGame } from './game'

/** The longest time in ms until all players have arrived, and the ms until they fight. */
const COMING = 60_000
const BEFORE = 4_000
/** Ms between two checks of the fighters. */
const CARE = 100

export default async function battle() {
  const game = await openGame({ bots: 60 })
  try {
    const { player, server } = game
    player.role.lv = 150
    player.refreshStrength()
    // he can't be hurt, so that he watches until the end
    player.suffer = () => {}
    startNow(server.game, fifty.id, 3_600_000)
    while (!contestsOf(server.game).size) await setTimeout(CARE)
    const [battle] = contestsOf(server.game)
    signUpForFifty(player)
    battle?.admit(player)
    const late = Date.now() + COMING
    while (battle && battle.entrants.size < CROWD && Date.now() < late) await setTimeout(CARE)
    const others = [...(battle?.entrants.values() ?? [])].flatMap(one => battle?.playerOf(one) ?? [])
    others.splice(others.indexOf(player), 1)
    for (const other of others) other.revive(nextTo(player, other))
    // keeps everybody alive and near the player during the measurement
    const care = setInterval(() => {
      for (const other of others)
        if (other.isDead) other.revive(nextTo(player, other))
        else other.recover(other.force.maxHp, other.force.maxMp)
    }, CARE)
    await setTimeout(BEFORE)
    const { whole, undrawn, bare, sprites, draws, people, memory } = await game.ask('compareWithBare')
    clearInterval(care)
    const where = `a battle of ${people}`
    const compared = `the same ${sprites} sprites in bare PixiJS ${bare.toFixed(2)} ms`
    const row = (name: string, time: number, most: number) => ({
      name,
      measured: `${time.toFixed(2)} ms`,
      compared: `${compared} (${(time / bare).toFixed(2)} x)`,
      limit: `at most ${most} x`,
      within: time <= bare * most,
    })
    return [
      row(`drawing a frame in ${where}, with ${draws.toFixed(1)} draws`, whole - undrawn, 0.9),
      row(`the fight's own work in a frame of ${where}`, undrawn, 1),
      {
        name: `pictures in ${where}`,
        measured: `${(memory / 2 ** 20).toFixed(0)} MB`,
        compared: 'what phones of 2 GB have for a page',
        limit: 'at most 300 MB',
        within: memory <= 300 * 2 ** 20,
      },
    ]
  } finally {
    await game.end()
  }
}

const nextTo = (player: Player, other: Player) => player.region?.roomNear(player, other) ?? player
