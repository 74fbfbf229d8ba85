// Measures the check of all red dots during a fight.
import { entries } from '../content/tables'
import { give } from '../server/base/goods/bag'
import { setLevel } from '../server/base/growth/character'
import { travel } from '../server/world/travel'
import { openGame } from './game'

/** The number of items that fill the player's bag. */
const BAG_SIZE = 45
/** How often all red dots are checked. */
const CHECKS = 200

export default async function dots() {
  const game = await openGame()
  try {
    const { player, part, press } = game
    setLevel(player, 30)
    // the player can't die
    player.suffer = () => {}
    // with a full bag the rules take longest
    for (const id of [...entries('EquipCfg').keys()].slice(0, BAG_SIZE)) give(player, id)
    // among the wolves of the first field, where the button starts the automatic fight
    travel(player, { map: 'm1021', x: 72, y: 27 })
    await part('txt_name').getByText('落霞原').waitFor()
    await press(part('btn_attack'))
    await new Promise(done => setTimeout(done, 3_000))
    const { withOwnRule, all, time } = await game.ask('dots', CHECKS)
    return [
      {
        name: `asking all ${all} red dots in a fight, ${withOwnRule} by their own rules`,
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
