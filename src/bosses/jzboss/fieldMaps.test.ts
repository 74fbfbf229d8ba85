import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Message } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { player } from '../../core/tables.fixture'
import type { YWbossRow } from '../tables'
import { askMaps, type FieldMap, forget, shownMaps } from './fieldMaps'

type Answer = (reply: unknown, result: number) => void
let asked: { type: number; answer: Answer }[]
let now: number
const kind = (id: string) => ({ id, bosstype: Number(id) }) as YWbossRow

beforeEach(() => {
  forget()
  player({ level: 1 })
  asked = []
  now = 0
  vi.spyOn(ServerTimeUtils, 'clientTime', 'get').mockImplementation(() => now)
  vi.spyOn(NetAPI, 'sendMsgCallBack').mockImplementation(
    ((_: number, { type }: Message<'ListBossMaps'>, answer: Answer) =>
      void asked.push({ type, answer })) as never,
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

test('an answer is good for five seconds, and belongs to the kind for which it was asked', () => {
  const seen: string[] = []
  const ask = (id: string) => askMaps(kind(id), maps => seen.push(`${id}:${maps.map(map => map.mapId)}`))
  ask('1')
  ask('2')
  expect(asked.map(({ type }) => type)).toEqual([1, 2])
  // the second comes first
  asked[1]?.answer(reply(['m2', 1], ['m1', 1]), 0)
  asked[0]?.answer(reply(['m1', 0], ['m2', 4]), 0)
  expect(seen).toEqual(['2:m2', '1:m2,m1'])
  now = 5_000
  ask('1')
  expect([seen.at(-1), asked.length]).toEqual(['1:m2,m1', 2])
  now = 5_001
  ask('1')
  expect([seen.length, asked.length]).toEqual([3, 3])
  // a refusal leaves all as it was
  asked[2]?.answer(null, 9)
  expect(seen.length).toBe(3)
})

test('the field leaves out maps between servers; a map without rules is told in the log', () => {
  const errors = vi.spyOn(MyLog, 'error').mockReturnValue()
  let maps: FieldMap[] = []
  askMaps(kind('2'), found => (maps = found))
  asked[0]?.answer(reply(['m3', 1], ['m2', 1]), 0)
  expect(errors).toHaveBeenCalledWith('map join conditions return null', 'm3')
  expect(maps.map(({ mapId, isOpen }) => [mapId, isOpen])).toEqual([
    ['m2', true],
    ['m3', false],
  ])
  expect([shownMaps(maps, true).length, shownMaps(maps, false).length]).toEqual([1, 2])
})
