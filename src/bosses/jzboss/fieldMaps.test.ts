import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { setPlayer } from '../../core/tables.fixture'
import type { YWbossRow } from '../tables'
import { askMaps, type FieldMap, forget, shownMaps } from './fieldMaps'

type Answer = (reply: unknown, result: number) => void
let requests: { type: number; answer: Answer }[]
let now: number
/** The result codes of requests. */
const [DONE, REFUSED] = [0, 9]
const kind = (id: string) => ({ id, bosstype: Number(id) }) as YWbossRow

beforeEach(() => {
  forget()
  setPlayer({ level: 1 })
  requests = []
  now = 0
  vi.spyOn(ServerTimeUtils, 'clientTime', 'get').mockImplementation(() => now)
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation(
    ((_: number, { type }: Message<'ListBossMaps'>, answer: Answer) =>
      void requests.push({ type, answer })) as never,
  )
  const maps = [
    { id: 'm2', monsterTypes: [1, 2], index: 2 },
    { id: 'm1', monsterTypes: [1], index: 3 },
    { id: 'm3', monsterTypes: [2], iscross: 1 },
  ]
  DataManager.setTable('MapCfg', maps.map(map => [map.id, map]) as never)
  DataManager.setTable('MapPublicCfg', [
    ['m1', { id: 'm1', text1: 'x' }],
    ['m2', { id: 'm2' }],
  ] as never)
})
afterEach(() => vi.restoreAllMocks())
const reply = (...maps: [string, number][]) => ({
  list: maps.map(([id, count]) => ({ id, count })),
})

test('a reply is kept for five seconds, and belongs to the kind for which it was requested', () => {
  const results: string[] = []
  const ask = (id: string) => askMaps(kind(id), maps => results.push(`${id}:${maps.map(map => map.mapId)}`))
  ask('1')
  ask('2')
  expect(requests.map(({ type }) => type)).toEqual([1, 2])
  // the second reply arrives first, and m1 has no bosses of the second kind
  requests[1]?.answer(reply(['m2', 1], ['m1', 1]), DONE)
  requests[0]?.answer(reply(['m1', 0], ['m2', 4]), DONE)
  expect(results).toEqual(['2:m2', '1:m2,m1'])
  now = 5_000
  ask('1')
  expect(results.at(-1)).toBe('1:m2,m1')
  expect(requests.length).toBe(2)
  // now the reply is too old
  now = 5_001
  ask('1')
  expect(results.length).toBe(3)
  expect(requests.length).toBe(3)
  // a refusal changes nothing
  requests[2]?.answer(null, REFUSED)
  expect(results.length).toBe(3)
})

test('a map without a row about entering it is logged, and counts as closed', () => {
  const errors = vi.spyOn(MyLog, 'error').mockReturnValue()
  let maps: FieldMap[] = []
  askMaps(kind('2'), result => (maps = result))
  requests[0]?.answer(reply(['m3', 1], ['m2', 1]), DONE)
  expect(errors).toHaveBeenCalledWith('map join conditions return null', 'm3')
  expect(maps.map(({ mapId, isOpen }) => [mapId, isOpen])).toEqual([
    ['m2', true],
    ['m3', false],
  ])
})

test('a page for this server leaves out cross-server maps', () => {
  const maps = ['m2', 'm3'].map(mapId => ({ mapId, count: 1, isOpen: true, rule: '' }))
  const idsOf = (isLocal: boolean) => shownMaps(maps, isLocal).map(({ mapId }) => mapId)
  expect(idsOf(true)).toEqual(['m2'])
  expect(idsOf(false)).toEqual(['m2', 'm3'])
})
