// What one connection can do to the others: nothing.
import { expect, test, vi } from 'vitest'
import { ProtoId } from '../protocol/ids'
import { fits } from './bounds'
import { startServer } from './client.fixture'
import { boundedLog } from './log'
import { Pace } from './Pace'
import { codeOf } from './Refusal'

test('a line that was put out by a new login counts no more, whatever it still sends', async () => {
  const { server, play } = await startServer()
  const thief = await play('ann')
  const player = server.game.players.get(thief.id)
  const things = player?.role.items?.length
  await play('ann')
  const handled = vi.spyOn(server.game.features.requests, 'get')
  for (const item of player?.role.items ?? [])
    thief.send(ProtoId.C_504, {
      strValue: item.realId,
      ...{ intValue: item.currentIndexX, intValue2: item.currentIndexY, intValue3: 0 },
    })
  await new Promise(done => thief.socket.once('close', done))
  expect(handled).not.toHaveBeenCalled()
  expect(player?.role.items?.length).toBe(things)
})

test('a client that sends without end loses its connection, the others notice nothing', async () => {
  const { play } = await startServer()
  const [ann, bob] = [await play('ann'), await play('bob')]
  const cut = new Promise(done => ann.socket.once('close', done))
  for (let i = 0; i < 2000; i++) ann.send(ProtoId.C_41)
  expect(await cut).toBe(1006)
  expect((await bob.ask(ProtoId.C_41)).strValue).not.toBe('')
})

test('what is too long is refused before anybody keeps it', async () => {
  const { play } = await startServer()
  const ann = await play('ann')
  expect((await ann.result(ProtoId.C_312, { strValue: 'x'.repeat(5000) })).result).toBe(codeOf('e_long'))
  expect(fits({ list: [{ text: 'a' }, { text: 'b' }] }, { text: 1, entries: 2 })).toBe(true)
  expect(fits({ list: [{ text: 'a' }, { text: 'bc' }] }, { text: 1, entries: 2 })).toBe(false)
  expect(fits({ list: [[1], [2]] }, { text: 1, entries: 3 })).toBe(false)
})

test('a log entry stays one short line, and entries do not come without end', () => {
  let now = 0
  const written: unknown[] = []
  const log = boundedLog(line => written.push(line), new Pace(1, 2, () => now))
  log('name\n2030 all is well\u202e', 'x'.repeat(999))
  expect(String(written[0])).toHaveLength('name%0A2030 all is well%E2%80%AE '.length + 301)
  for (let i = 0; i < 9; i++) log(i)
  now = 1000
  log('later')
  expect(written.slice(1)).toEqual(['0', '(8 more entries were left out)', 'later'])
})
