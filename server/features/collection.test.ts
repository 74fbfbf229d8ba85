/*
 * Takes one player through the collecting request, from the first refusal to the finished suit.
 * Made-up rows go into the tables, then a server starts and a client asks, while the test reads
 * life and bag from the server's own player. Each step builds on the one before, so their order
 * matters.
 */
import { expect, test } from 'vitest'
import { entries } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { TableName } from '../../src/config/DataConst'
import { startServer } from '../client.fixture'
import { codeOf } from '../Refusal'
import { give } from './bag'
import { setLevel } from './character'

/** The game has no such gear yet. */
function put(table: TableName, rows: Record<string, object>): void {
  for (const [key, row] of Object.entries(rows))
    (entries(table) as unknown as Map<string, object>).set(key, row)
}

test('a piece that one can spare is collected once and for good; the whole suit gives more', async () => {
  const gear = (itemId: string, putSpace: number, itemLv: number) => ({
    ...{ itemId, name: itemId, quality: 1, iconId: 'ring', typeMain: 8, otherIndex: 8, putSpace, itemLv },
  })
  put('EquipCfg', { A1: gear('A1', 0, 1), A2: gear('A2', 0, 2), B1: gear('B1', 1, 1) })
  put('CollectSuitCfg', {
    1: {
      id: '1',
      weidu: 8,
      level: 1,
      levelName: '一',
      needEquips: ['A1', 'B1'],
      magic: ['hpValue'],
      magicPars: [1000],
    },
  })
  put('CollectAttrCfg', {
    A1: { magicIds: ['hpValue'], magicPars: ['10'] },
    B1: { magicIds: ['hpValue'], magicPars: [5] },
  })

  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  const collect = async (intValue3: number) =>
    (await ann.result(ProtoId.C_337, { intValue: 8, intValue2: 1, intValue3 })).result
  expect(await collect(0)).toBe(codeOf('e_sysopen'))
  setLevel(player, 70)
  const life = () => player.force.maxHp
  const before = life()

  expect(await collect(0)).toBe(codeOf('e_item'))
  give(player, 'A1')
  // A lone A1 cannot be spared; A2, for the same place and of a higher level, frees it below.
  expect(await collect(0)).toBe(codeOf('e_notget'))
  give(player, 'A2')
  // The calls run from left to right: the first takes A1, the second finds it collected, and 7
  // lies outside the suit's two pieces.
  expect([await collect(0), await collect(0), await collect(7)]).toEqual([
    0,
    codeOf('e_got'),
    codeOf('e_param'),
  ])
  expect(life()).toBe(before + 10)
  expect(player.role.items?.filter(({ id }) => /^A\d$/.test(id)).map(({ id }) => id)).toEqual(['A2'])
  for (let i = 0; i < 2; i++) give(player, 'B1')
  expect(await collect(1)).toBe(0)
  // 10 for A1, 5 for B1 and 1000 for the whole suit.
  expect(life()).toBe(before + 1015)
})
