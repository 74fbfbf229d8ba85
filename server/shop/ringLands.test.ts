import { expect, test } from 'vitest'
import { placesIn, ringLands } from '../../content/cultivation/ringLands'
import { ProtoId } from '../../protocol/ids'
import { Track } from '../../src/shop/vip/rights'
import { monstersOn } from '../base/fights/lairs'
import { codeOf } from '../base/Refusal'
import { setLevelOn } from '../base/rights'
import { startServer } from '../client.fixture'
import { outcome } from '../trials/hero.fixture'

test('every third soul ring opens a hunting ground, with somebody of each level there', async () => {
  const { join } = await startServer()
  const { client, player } = await join('ann', 250)
  for (const land of ringLands) {
    const go = () => outcome(client, ProtoId.C_454, { transfer: `t${land.map.slice(1)}` })
    setLevelOn(player, Track.SOUL_RING, land.ring - 1)
    expect(await go()).toBe(codeOf('e_map_rule'))
    setLevelOn(player, Track.SOUL_RING, land.ring)
    expect([await go(), player.place.map]).toEqual([0, land.map])
    // beside those of one's own level
    const { at: [x, y] = [0, 0], radius = 0 } = placesIn(land).at(-1) ?? {}
    expect(Math.max(Math.abs(player.x - x), Math.abs(player.y - y))).toBeLessThan(radius + 4)
    const levels = new Set(monstersOn(player.region).map(({ lv }) => lv))
    expect([...levels].sort((a, b) => a - b)).toEqual(placesIn(land).map(({ level }) => level))
  }
})
