import { expect, test } from 'vitest'
import { chanceAt, MOST_LUCK, OIL, RISKY } from '../../content/items/luck'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { give } from '../base/goods/bag'
import { usableCount } from '../base/goods/lasting'
import { codeOf } from '../base/Refusal'
import { startFight } from '../trials/fight.fixture'

test('oil gives luck with a falling chance, and from the eighth point on a failure takes a point away', async () => {
  const { server, gm, player } = await startFight()
  let chance = 0
  server.game.settings.random = () => chance
  give(player, OIL, 20)
  /** Uses a bottle at some luck. It brings more if `random` is below the chance. */
  const use = async (luck: number, random: number) => {
    player.role.luck = luck
    chance = random
    const {
      currentIndexX: container,
      currentIndexY: slot,
      realId,
    } = player.role.items?.find(({ id }) => id === OIL) ?? {}
    const { result } = await gm.result(ProtoId.C_502, { container, slot, realId })
    // the code of a refusal, or the luck after the use
    return result || player.role.luck
  }
  expect(await use(0, 0)).toBe(1)
  expect((await gm.next(ProtoId.S_603)).list).toContainEqual({ att: ATT.attr_Lucky, text: '1' })
  const justEnough = (luck: number) => chanceAt(luck) - 0.001
  expect(await use(0, justEnough(0))).toBe(1)
  expect(await use(5, justEnough(5))).toBe(6)
  expect(await use(5, chanceAt(5))).toBe(5)
  expect(await use(RISKY, justEnough(RISKY))).toBe(RISKY + 1)
  expect(await use(RISKY, chanceAt(RISKY))).toBe(RISKY - 1)
  expect(await use(MOST_LUCK, 0)).toBe(codeOf('e_luck_full'))
  // so the player is offered no more of it
  expect(usableCount(player, OIL)).toBe(0)
})
