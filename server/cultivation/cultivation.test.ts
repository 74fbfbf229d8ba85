import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { REFUSED_WITH_DETAILS } from '../../protocol/frames'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import type { MonsterRow } from '../../src/world/tables'
import { attributeOf } from '../base/growth/attributes'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'
import { MONSTER } from '../trials/fight.fixture'
import { Monster } from '../world/Monster'

/** The level at which cultivation is open. */
const OPEN_LEVEL = 150

test('collects spirit for defeated monsters, up to the price of the next step, which uses it up', async () => {
  const { join, server } = await startServer()
  const { client, player } = await join('ann', 60)
  const { player: friend } = await join('bob', OPEN_LEVEL)
  /** Both players fight each monster, and the friend kills it: it counts for both. */
  const defeat = (count: number) => {
    const monster = new Monster(findRow('MonsterCfg', MONSTER.wolf) as MonsterRow)
    monster.harm.set(player, 1).set(friend, 9)
    for (let i = 0; i < count; i++) server.game.announce('killed', monster, friend)
  }
  const spirit = () => attributeOf(player, ATT.attr_ling_count)
  defeat(3)
  expect(spirit()).toBe(0)
  player.role.lv = OPEN_LEVEL
  const { needLq = 0 } = findRow('XiulianCfg', 1) ?? {}
  defeat(needLq - 1)
  expect((await client.result(ProtoId.C_332)).result).toBe(REFUSED_WITH_DETAILS)
  defeat(5)
  expect(spirit()).toBe(needLq)
  expect((await client.result(ProtoId.C_332)).result).toBe(0)
  // everybody begins at level 1
  expect(attributeOf(player, ATT.attr_xiulian_lv)).toBe(2)
  expect(spirit()).toBe(0)
  // the next step is a breakthrough: it costs items, and no spirit is collected before it
  player.role.cultivation = 6
  defeat(5)
  expect(spirit()).toBe(0)
  expect((await client.result(ProtoId.C_332)).result).toBe(codeOf('e_item'))
})
