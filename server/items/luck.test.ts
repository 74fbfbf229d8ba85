import { expect, test } from 'vitest'
import { chanceAt, MOST, OIL, RISKY } from '../../content/items/luck'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { give } from '../base/goods/bag'
import { needFor } from '../base/goods/lasting'
import { codeOf } from '../base/Refusal'
import { fight } from '../trials/fight.fixture'

test('oil brings luck, less and less likely; from the eighth point on a failure takes one', async () => {
  const { server, gm, player } = await fight()
  let chance = 0
  server.game.settings.random = () => chance
  give(player, OIL, 20)
  const use = async (luck: number, at: number) => {
    player.role.luck = luck
    chance = at
    const {
      currentIndexX: container,
      currentIndexY: slot,
      realId,
    } = player.role.items?.find(({ id }) => id === OIL) ?? {}
    const { result } = await gm.result(ProtoId.C_502, { container, slot, realId })
    return result || player.role.luck
  }
  expect(await use(0, 0)).toBe(1)
  expect((await gm.next(ProtoId.S_603)).list).toContainEqual({ att: ATT.attr_Lucky, text: '1' })
  const last = (luck: number) => chanceAt(luck) - 0.001
  expect([await use(0, last(0)), await use(5, last(5)), await use(5, chanceAt(5))]).toEqual([1, 6, 5])
  expect([await use(RISKY, last(RISKY)), await use(RISKY, chanceAt(RISKY))]).toEqual([RISKY + 1, RISKY - 1])
  expect([await use(MOST, 0), needFor(player, OIL)]).toEqual([codeOf('e_luck_full'), 0])
})
