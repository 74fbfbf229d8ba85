// Sends damaged and extreme messages to all features: the client must neither freeze nor run out of memory.
import rooms from 'virtual:features'
import { beforeEach, expect, test, vi } from 'vitest'
import { type Body, encodeReply, type ReplyOf } from '../../protocol/codec'
import { buildReply, MOVEMENT, MoveMode } from '../../protocol/frames'
import { fields } from '../../protocol/gen/tables'
import { ProtoId } from '../../protocol/ids'
import { type MessageName, replies } from '../../protocol/maps'
import { stepRecord } from '../../protocol/moves'
import { ATT } from '../config/ATT'
import { receive, useFeatures } from '../core/features.fixture'
import { GameAPI } from '../core/GameAPI'
import { NetAPI } from '../core/net/NetAPI'
import { lastWire, pass, useFakeServer } from '../core/net/net.fixture'
import { faults, guard } from '../engine/faults'
import { CritterType } from '../world/figures/CritterConst'
import { CritterData, dataOf } from '../world/figures/CritterData'
import { CritterManager } from '../world/figures/CritterManager'
import { message } from '../world/figures/messages.fixture'
import { useWorld } from '../world/map/world.fixture'
import { AttrChangeManager } from '../world/player/AttrChangeManager'

/** Much longer than any list of the game. */
const MAX_LENGTH = 10_000

useFakeServer()
useWorld()
const loaded = await Promise.all(rooms.map(([, load]) => load()))
useFeatures(...loaded.flatMap(room => room.default))

let seed: number
/** A random number from 0 to `below` - 1, by Lehmer's method: each run gets the same numbers. */
const random = (below: number) => {
  seed = (seed * 48271) % 0x7fffffff
  return seed % below
}
const oneOf = <T>(list: readonly T[]): T => list[random(list.length)] as T

beforeEach(() => {
  seed = 7
  // a damaged message may cause errors, as long as later ones still work
  vi.spyOn(faults, 'report').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  for (const [id, type] of Object.entries({ other: CritterType.PLAYER, wolf: CritterType.MONSTER }))
    CritterManager.instance.addCritter(id, dataOf({ [ATT.net_type]: type, [ATT.net_chrId]: id }))
})

/** A message with a value in each field. Some numbers are `extreme`. */
function filled(name: MessageName, extreme: number, depth = 0): Record<string, unknown> {
  const value = (kind: string): unknown => {
    if (kind === 'int64' || kind === 'double') return oneOf([0, 1, 1, 2, -7, extreme, extreme])
    if (kind === 'string') return oneOf(['me', 'other', 'wolf', '1', String(extreme)])
    if (kind === 'bool') return true
    if (kind === 'bytes') return Uint8Array.of(1, 2, 3)
    return depth < 3 ? filled(kind as MessageName, extreme, depth + 1) : {}
  }
  const descriptions = fields[name].split(',').filter(Boolean)
  return Object.fromEntries(
    descriptions.map(description => {
      // such as "3 items Item*", where the star marks a list
      const [, field, type = ''] = description.split(' ')
      const kind = type.replace('*', '')
      return [field, kind === type ? value(kind) : [value(kind), value(kind)]]
    }),
  )
}

/** The length of the longest list or text in a value. */
function longest(value: unknown): number {
  if (typeof value === 'string') return value.length
  if (typeof value !== 'object' || value === null) return 0
  return Object.values(value).reduce<number>(
    (length, part) => Math.max(length, longest(part)),
    Array.isArray(value) ? value.length : 0,
  )
}

test.each([1_000_000, Number.MAX_SAFE_INTEGER])(
  'a position, level or count of %d doesn’t create a huge list',
  extreme => {
    let longestList = 0
    const { setValue } = CritterData.prototype
    vi.spyOn(CritterData.prototype, 'setValue').mockImplementation(function (this: CritterData, att, value) {
      longestList = Math.max(longestList, longest(value))
      setValue.call(this, att, value)
    })
    const attributes = Object.values(ATT).flatMap(att =>
      typeof att === 'number' ? [{ att, text: String(extreme) }] : [],
    )
    // the second round meets the values of the first one
    for (let round = 0; round < 2; round++) {
      for (const id of ['', 'other', 'wolf'])
        AttrChangeManager.setPlayerAttr(message('updatePlayerAttr', { id, list: attributes }))
      for (const [id, name] of replies) {
        guard(() => receive(id as ProtoId, filled(name, extreme) as never))
        longestList = Math.max(longestList, longest(GameAPI.me))
        expect(longestList, `after S_${id}`).toBeLessThan(MAX_LENGTH)
      }
      pass(1)
    }
  },
)

test('a message is still received after a thousand damaged ones', () => {
  NetAPI.getInstance().connect('game:1')
  const server = lastWire()
  server.accept()
  const frame = <I extends ProtoId>(id: I, body: Body<ReplyOf<I>>) =>
    buildReply({ id, body: encodeReply(id, body) })
  const player = { id: 'p1', name: 's1.李四', titleList: [{ id: 't', status: 1 }], curHp: 2 ** 40 }
  const refusal = encodeReply(ProtoId.S_9, { errorNum: 1, param: ['a', 'b'] })
  const frames = [
    frame(ProtoId.S_15, { chrList: [player, player] }),
    frame(ProtoId.S_320, { branch: 1, lv: 300 }),
    buildReply({ id: ProtoId.S_465, kind: MOVEMENT, body: stepRecord('other', 1, 2, 3, MoveMode.walk) }),
    buildReply({ id: ProtoId.S_426, result: -1, body: refusal }),
  ]
  for (let i = 0; i < 1000; i++) {
    const damaged = oneOf(frames).slice()
    const position = random(damaged.length)
    const damage = [
      () => damaged.subarray(0, position),
      () => damaged.fill(random(256), position, position + 1),
      () => damaged.copyWithin(position, random(damaged.length)),
      () => Uint8Array.of(...damaged, ...damaged),
    ]
    server.deliver(oneOf(damage)())
  }
  server.sendMessage(ProtoId.S_306, { count: 5 })
  expect(GameAPI.me.duiHuanCount).toBe(5)
})
