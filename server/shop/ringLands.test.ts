import { expect, test } from 'vitest'
import { ringLands, spotsIn } from '../../content/cultivation/ringLands'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { MembershipType } from '../../src/shop/vip/rights'
import { monstersOn } from '../base/fights/lairs'
import { codeOf } from '../base/Refusal'
import { setMembershipLevel } from '../base/rights'
import { startServer } from '../client.fixture'
import { resultCode } from '../trials/hero.fixture'

test('every third soul ring opens a hunting ground with monsters of each level', async () => {
  const { join } = await startServer()
  const { client, player } = await join('ann', 250)
  for (const land of ringLands) {
    const transfer = findRow('MapCfg', land.map)?.transferId ?? ''
    const enterLand = () => resultCode(client, ProtoId.C_454, { transfer })
    setMembershipLevel(player, MembershipType.SOUL_RING, land.ring - 1)
    expect(await enterLand()).toBe(codeOf('e_map_rule'))
    setMembershipLevel(player, MembershipType.SOUL_RING, land.ring)
    expect(await enterLand()).toBe(0)
    expect(player.place.map).toBe(land.map)
    // the player arrives among the monsters of his own level, or a few cells beside them
    const { at: [x, y] = [0, 0], radius = 0 } = spotsIn(land).at(-1) ?? {}
    expect(Math.max(Math.abs(player.x - x), Math.abs(player.y - y))).toBeLessThan(radius + 4)
    const levels = new Set(monstersOn(player.region).map(({ lv }) => lv))
    expect([...levels].sort((a, b) => a - b)).toEqual(spotsIn(land).map(({ level }) => level))
  }
})
