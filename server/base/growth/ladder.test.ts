import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import type { Track } from '../../../src/cultivation/growth/Track'
import { startServer } from '../../client.fixture'
import { countOf, give } from '../goods/bag'
import { codeOf } from '../Refusal'
import { ladder } from './ladder'

test('a failed step costs the full price, and a refused one costs nothing', async () => {
  const { server, join } = await startServer({ random: () => 0.4 })
  const { player } = await join('ann', 100)
  const item = '251001'
  const track: Track<'StrenLvCfg'> = {
    system: 'so_qianghua',
    table: 'StrenLvCfg',
    ask: ProtoId.C_326,
    at: { get: () => 0 },
    key: level => `${level}`,
    reads: ({ id }) => ({ things: [[item, 2]], points: 3, rate: id === 0 ? 0.5 : 0.3 }),
  }
  const { requests, magics } = ladder({
    track: { ...track, points: { at: ATT.att_xingxiu_exp, name: '' } },
    field: 'guildSkills',
    points: 'honour',
    branch: ({ branch }) => branch,
  })
  const ask = (branch: number) => requests?.[ProtoId.C_326]?.(player, { branch })
  const left = () => [countOf(player, item), player.role.honour]

  give(player, item, 5)
  player.role.honour = 2
  expect(() => ask(7)).toThrow(expect.objectContaining({ code: codeOf('e_points') }))
  expect(left()).toEqual([5, 2])
  player.role.honour = 9
  // the first step succeeds, the second one fails
  expect(ask(7)).toEqual({ branch: 7, lv: 1 })
  expect(left()).toEqual([3, 6])
  expect(ask(7)).toEqual({ branch: 7, lv: 1 })
  expect(left()).toEqual([1, 3])
  expect(() => ask(8)).toThrow(expect.objectContaining({ code: codeOf('e_public_3') }))
  expect(left()).toEqual([1, 3])
  expect(player.role.guildSkills).toEqual({ 7: 1 })
  expect([...(magics?.(player) ?? [])]).toEqual([])
  expect(server.game.players.size).toBe(1)
})
