import { expect, test } from 'vitest'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { LookKind } from '../../src/character/wings/tracks'
import { give } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'

test('raises wings star by star for their price, and shows their look to everybody', async () => {
  const { join, play } = await startServer()
  const { client: ann, player } = await join('ann')
  const bob = await play('bob')
  const step = (tier: number) => ann.ask(ProtoId.C_701, { tier })
  const refused = async (tier: number) => (await ann.result(ProtoId.C_701, { tier })).result
  expect(await refused(1)).toBe(codeOf('e_sysopen'))
  setLevel(player, 100)
  const before = player.force.maxHp

  // the first star is free, and the wings are worn at once
  expect(await step(1)).toMatchObject({ tier: 1, star: 1 })
  expect(player.force.maxHp).toBeGreaterThan(before)
  expect(await bob.next(ProtoId.S_706)).toMatchObject({ id: ann.id, kind: LookKind.TIER, look: 1 })

  expect(await refused(1)).toBe(codeOf('e_item'))
  for (let star = 1; star < 11; star++)
    for (const [id, count] of findRow('WingCfg', Math.ceil(star / 10), star)?.needItem ?? [])
      give(player, id, count)
  for (let star = 2; star <= 10; star++) expect(await step(1)).toMatchObject({ star })
  // a repeated request for a star of tier 1 doesn't pay for the first star of tier 2
  expect(await refused(1)).toBe(codeOf('e_param'))
  expect(await step(2)).toMatchObject({ tier: 2, star: 11 })
  expect(await bob.next(ProtoId.S_706)).toMatchObject({ look: 2 })

  const wear = async (kind: number, look: number) => (await ann.result(ProtoId.C_702, { kind, look })).result
  // a tier that isn't reached, a skin that isn't owned, and an unknown kind
  expect(await wear(LookKind.TIER, 3)).toBe(codeOf('e_notget'))
  expect(await wear(LookKind.SKIN, 1)).toBe(codeOf('e_notget'))
  expect(await wear(7, 1)).toBe(codeOf('e_notget'))
  expect(await wear(LookKind.TIER, 1)).toBe(0)
})
