import { setTimeout } from 'node:timers/promises'
import { CROWD, fifty } from '../content/pvp/arenas'
import { contestsOf } from '../server/base/fights/Contest'
import { call } from '../server/base/schedule'
import { signUpForFifty } from '../server/pvp/battle/fields'
import type { Player } from '../server/world/Player'
import { openGame } from './game'

/** The most ms that all of them may take to come, and ms until those who were brought together fight. */
const COMING = 60_000
const BEFORE = 4_000
/** Ms between two looks after them. */
const CARE = 100

/** The largest battle on a phone's screen, with the game around it. */
export default async function battle() {
  const game = await openGame({ bots: 60 })
  try {
    const { player, server } = game
    player.role.lv = 150
    player.weigh()
    // he looks on to the end
    player.suffer = () => {}
    call(server.game, fifty.id, 3_600_000)
    while (!contestsOf(server.game).size) await setTimeout(CARE)
    const [battle] = contestsOf(server.game)
    signUpForFifty(player)
    battle?.admit(player)
    const late = Date.now() + COMING
    while (battle && battle.entrants.size < CROWD && Date.now() < late) await setTimeout(CARE)
    const others = [...(battle?.entrants.values() ?? [])].flatMap(one => battle?.playerOf(one) ?? [])
    others.splice(others.indexOf(player), 1)
    for (const one of others) one.revive(beside(player, one))
    // nobody falls while it is measured: all fifty are on one screen, and fight
    const care = setInterval(() => {
      for (const one of others)
        if (one.isDead) one.revive(beside(player, one))
        else one.recover(one.force.maxHp, one.force.maxMp)
    }, CARE)
    await setTimeout(BEFORE)
    const { whole, undrawn, bare, sprites, draws, people, memory } = await game.ask('beside')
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

const beside = (player: Player, one: Player) => player.region?.roomNear(player, one) ?? player
