import { expect, test } from 'vitest'
import { ProtoId } from '../../protocol/ids'
import { countOf } from '../base/goods/bag'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'
import { welcomeGift } from './gifts'

const OK = 0
/** Rings: each takes a slot of its own in the bag. */
const RING = 'E136'

async function start() {
  const { join, play } = await startServer()
  const { client, player } = await join('ann')
  const gameMaster = await play('gm')
  return {
    player,
    /** Uses a code, and returns the result. */
    use: async (code: string) => (await client.result(ProtoId.C_312, { code })).result,
    /** Types a line into the game master's console. */
    async say(line: string) {
      gameMaster.send(ProtoId.C_13, { line })
      await gameMaster.quiet()
    },
  }
}

test('a gift code works once for each character, also in small or full-width letters', async () => {
  const { player, use } = await start()
  expect(welcomeGift.code).toBe('YUJING')
  expect(await use(' ｙujing ')).toBe(OK)
  expect(player.role.bindMoney).toBe(welcomeGift.count)
  expect(await use('YUJING')).toBe(codeOf('e_got'))
  // every object has this name, but no gift does
  expect(await use('constructor')).toBe(codeOf('e_gift'))
})

test('a gift code isn’t used up if the bag is too small for the gift', async () => {
  const { player, use, say } = await start()
  await say(`gift;many ${RING} 1000`)
  const items = structuredClone(player.role.items)
  expect(await use('many')).toBe(codeOf('e_item40'))
  expect(player.role.items).toEqual(items)
  await say(`gift;many ${RING} 2`)
  expect(await use('many')).toBe(OK)
  expect(countOf(player, RING)).toBe(2)
})

test('a gift that the game master has removed can’t be claimed', async () => {
  const { use, say } = await start()
  await say(`gift;many ${RING} 2`)
  await say('gift;many')
  expect(await use('many')).toBe(codeOf('e_gift'))
})
