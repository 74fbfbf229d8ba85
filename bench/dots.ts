// Measures the check of all red dots during a fight.
import { entries } from '../content/tables'
import { give } from '../server/base/goods/bag'
import { setLevel } from '../server/base/growth/character'
import { travel } from '../server/world/travel'
import { openGame } from './game'

const THINGS = 45

export default async function dots() {
  const game = await openGame()
  try {
    const { player, part, press } = game
    setLevel(player, 30)
    player.suffer = () => {}
    // with a full bag the rules take longest
    for (const id of [...entries('EquipCfg').keys()].slice(0, THINGS)) give(player, id)
    travel(player, { map: 'm1021', x: 72, y: 27 })
    await part('txt_name').getByText('落霞原').waitFor()
    await press(part('btn_attack'))
    await new Promise(done => setTimeout(done, 3_000))
    const { built, all, time } = (await game.ask('dots', 200)) as { built: number; all: number; time: number }
    return [
      {
        name: `asking all ${all} red dots in a fight, ${built} by their own rules`,
        measured: `${time.toFixed(2)} ms`,
        compared: 'a frame of 16 ms',
        limit: 'under 2 ms',
        within: time < 2,
      },
    ]
  } finally {
    await game.end()
  }
}
