// Checks that the daily limits of materials in the shop are high enough.
import { expect, test } from 'vitest'
import { findRow, table } from '../../content/tables'
import { dailyLimit } from '../../src/core/limits'
import { stageOf } from '../../src/cultivation/growth/Track'
import { allTracks } from '../../src/forging/levels/tracks'
import { startServer } from '../client.fixture'
import { isOpen } from '../world/rules'

/** One of the slots of gear: all cost the same. */
const SLOT = 2
/** The goods with a daily limit that rises with the player's level. */
const shop = table('ShopCfg').filter(({ levelLimitCount }) => levelLimitCount)

test.each([40, 75, 100, 130, 170, 210, 249])(
  'at level %i a day of the shop has enough of each material for the next step',
  async level => {
    const { server, play } = await startServer()
    const { id } = await play('ann')
    const player = server.game.players.get(id)
    if (!player) throw new Error('not in the world')
    player.role.lv = level
    // gives him what an average player of that level has, such as the levels of his gear, wings and pets
    server.game.announce('matures', player)

    /** The next step of everything that grows: its name, and the materials that it costs. */
    const steps: [name: string, readonly (readonly [id: string, count: number])[]][] = []
    for (const { ladder } of server.game.features.all)
      if (ladder && isOpen(player, ladder.track.system))
        for (const branch of ladder.branches) {
          const { cost } = stageOf(ladder.track, findRow, ladder.place.get(player.role, branch), branch)
          // branches whose first stage needs a higher level are left out
          if (cost && cost.level <= level) steps.push([`${ladder.track.table} ${branch}`, cost.things])
        }
    for (const track of allTracks)
      if (isOpen(player, track.system)) {
        const levels = player.role.slots?.[`${track.list}_${track.container}`] ?? []
        const { things = [] } = track.step(findRow, SLOT, levels[SLOT] ?? 0) ?? {}
        steps.push([`${track.system} ${track.container}`, things])
      }

    const shortages = steps.flatMap(([name, things]) =>
      things.flatMap(([thing, count]) => {
        const goods = shop.find(({ itemId }) => itemId === thing)
        const sold = goods ? dailyLimit(goods, { day: 1, level }) : count
        return sold < count ? `${name}: ${count} ${thing}, but ${sold} sold` : []
      }),
    )
    expect(steps.length).toBeGreaterThan(1)
    expect(shortages).toEqual([])
  },
)
