import { expect, test } from 'vitest'
import { gearSets, pieceOf, piecesOf } from '../../content/items/sets'
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { EquipMagicType } from '../../src/config/enums'
import { countOf, give, type Item, itemAt } from '../base/goods/bag'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'
import { Monster } from '../world/Monster'

const { holy } = gearSets

async function begin() {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  const collect = async (index: number, lv = 1) =>
    (await ann.result(ProtoId.C_337, { container: holy.place, lv, index })).result
  return { server, ann, player, collect }
}

test('a piece that one can spare is collected once and for good; the whole suit gives more', async () => {
  const { player, collect } = await begin()
  expect(await collect(0)).toBe(codeOf('e_sysopen'))
  setLevel(player, 70)
  const life = () => player.force.maxHp
  const before = life()
  const suit = table('CollectSuitCfg').find(({ weidu, level }) => weidu === holy.place && level === 1)
  const lifeOf = (ids: readonly string[] = [], values: readonly unknown[] = []) =>
    Number(values[ids.indexOf('hpValue')] ?? 0)
  const given = (piece: string) => {
    const { magicIds, magicPars } = row('CollectAttrCfg', piece) ?? {}
    return lifeOf(magicIds, magicPars)
  }

  const pieces = piecesOf(holy, 1)
  const [crossbow = '', scroll = ''] = pieces
  expect(await collect(1)).toBe(codeOf('e_item'))
  give(player, scroll)
  expect(await collect(1)).toBe(codeOf('e_notget'))
  // a better one for the same place
  give(player, pieceOf(holy, 2, 1))
  expect([await collect(1), await collect(1), await collect(7), await collect(0, 9)]).toEqual([
    ...[0, codeOf('e_got'), codeOf('e_param'), codeOf('e_param')],
  ])
  expect(life()).toBe(before + given(scroll))
  expect([countOf(player, scroll), countOf(player, pieceOf(holy, 2, 1))]).toEqual([0, 1])

  for (const [place, piece] of pieces.entries()) {
    if (piece === scroll) continue
    for (const _ of [1, 2]) give(player, piece)
    expect(await collect(place)).toBe(0)
  }
  const sum = pieces.reduce((sum, piece) => sum + given(piece), 0)
  expect([countOf(player, crossbow), life()]).toEqual([
    1,
    before + sum + lifeOf(suit?.magic, suit?.magicPars),
  ])
})

test('the holy blade grows with whom its wearer kills, and hands that on to the next one', async () => {
  const { server, ann, player } = await begin()
  setLevel(player, 100)
  const { game } = server
  const wear = async (tier: number) => {
    give(player, pieceOf(holy, tier, 5))
    const item = player.role.items?.at(-1) as Item
    const body = { container: 0, slot: item.currentIndexY, wanted: -1, realId: item.realId }
    expect((await ann.result(ProtoId.C_551, body)).result).toBe(0)
    return item
  }
  const kill = (times: number) => {
    const prey = new Monster(table('MonsterCfg')[0] as ConstructorParameters<typeof Monster>[0])
    prey.harm.set(player, 1)
    for (let i = 0; i < times; i++) game.announce('killed', prey, player)
  }
  const growth = ({ randomMagics = [] }: Item) =>
    randomMagics.filter(({ type }) => type === EquipMagicType.EquipGrowMagic).length
  kill(30)
  const first = await wear(1)
  expect([first.killMonsterCount, growth(first)]).toEqual([0, 0])
  const before = player.force.maxHp
  const [stage] = table('EquipGrowCfg')
  kill(stage?.count ?? 0)
  expect([first.killMonsterCount, growth(first) > 0, player.force.maxHp > before]).toEqual([
    ...[stage?.count, true, true],
  ])
  expect(await ann.next(ProtoId.S_580)).toMatchObject({
    count: 1,
    totalCount: table('EquipGrowCfg').length,
    magics: [{ attribute: 'publicAttackValue' }, { attribute: 'hpValue' }],
  })
  const second = await wear(2)
  expect([growth(first), growth(second) > 0, second.killMonsterCount]).toEqual([0, true, stage?.count])
  expect(itemAt(player, 0, first.currentIndexY)).toBe(first)
})
