import { expect, test } from 'vitest'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../../src/config/ATT'
import type { Track } from '../../../src/cultivation/growth/Track'
import { startServer } from '../../client.fixture'
import { countOf, give } from '../goods/bag'
import { codeOf } from '../Refusal'
import { ladder } from './ladder'

test('a failed step costs the full price, and a refused one costs nothing', async () => {
  const { join } = await startServer({ random: () => 0.4 })
  const { player } = await join('ann', 100)
  /** 强化石, the material of a step: it costs two of them, and three points of honour. */
  const material = '251001'
  const track: Track<'StrenLvCfg'> = {
    system: 'so_qianghua',
    table: 'StrenLvCfg',
    ask: ProtoId.C_326,
    at: { get: () => 0 },
    key: level => `${level}`,
    // with the random number above, the first step succeeds and the second one fails
    reads: ({ id }) => ({ things: [[material, 2]], points: 3, rate: id === 0 ? 0.5 : 0.3 }),
  }
  // the fields and the attribute belong to other features: this test only needs some for levels and points
  const { requests, magics } = ladder({
    track: { ...track, points: { at: ATT.att_xingxiu_exp, name: '' } },
    field: 'guildSkills',
    points: 'honour',
    branch: ({ branch }) => branch,
  })
  const step = (branch: number) => requests?.[ProtoId.C_326]?.(player, { branch })
  const left = () => ({ materials: countOf(player, material), honour: player.role.honour })

  give(player, material, 5)
  player.role.honour = 2
  expect(() => step(7)).toThrow(expect.objectContaining({ code: codeOf('e_points') }))
  expect(left()).toEqual({ materials: 5, honour: 2 })

  player.role.honour = 9
  expect(step(7)).toEqual({ branch: 7, lv: 1 })
  expect(left()).toEqual({ materials: 3, honour: 6 })
  expect(step(7)).toEqual({ branch: 7, lv: 1 })
  expect(left()).toEqual({ materials: 1, honour: 3 })

  // too few materials for a step on another branch
  expect(() => step(8)).toThrow(expect.objectContaining({ code: codeOf('e_public_3') }))
  expect(left()).toEqual({ materials: 1, honour: 3 })
  expect(player.role.guildSkills).toEqual({ 7: 1 })
  // the rows of this track give no attributes
  expect([...(magics?.(player) ?? [])]).toEqual([])
})
