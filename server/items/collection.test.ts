import { expect, test } from 'vitest'
import { BLADE } from '../../content/cultivation/holy'
import { gearSets, pieceOf, piecesOf } from '../../content/items/sets'
import { findRow, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { EquipMagicType } from '../../src/config/enums'
import { BAG, countOf, give, type Item, itemAt } from '../base/goods/bag'
import { requestToWear } from '../base/goods/bag.fixture'
import { setLevel } from '../base/growth/character'
import { codeOf } from '../base/Refusal'
import { startServer } from '../client.fixture'
import { Monster } from '../world/Monster'

const { holy } = gearSets

async function startWithPlayer() {
  const { server, play } = await startServer()
  const ann = await play('ann')
  const player = server.game.players.get(ann.id)
  if (!player) throw new Error('not in the world')
  const collect = async (index: number, lv = 1) =>
    (await ann.result(ProtoId.C_337, { container: holy.container, lv, index })).result
  return { server, ann, player, collect }
}

test('a spare piece is handed in once for good, and a complete suit gives a bonus', async () => {
  const { player, collect } = await startWithPlayer()
  expect(await collect(0)).toBe(codeOf('e_sysopen'))
  setLevel(player, 70)
  const life = () => player.force.maxHp
  const before = life()
  const suit = table('CollectSuitCfg').find(({ weidu, level }) => weidu === holy.container && level === 1)
  const lifeOf = (ids: readonly string[] = [], values: readonly unknown[] = []) =>
    Number(values[ids.indexOf('hpValue')] ?? 0)
  const lifeFrom = (piece: string) => {
    const { magicIds, magicPars } = findRow('CollectAttrCfg', piece) ?? {}
    return lifeOf(magicIds, magicPars)
  }

  const pieces = piecesOf(holy, 1)
  const [crossbow = '', scroll = ''] = pieces
  const scrollIndex = 1
  expect(await collect(scrollIndex)).toBe(codeOf('e_item'))
  give(player, scroll)
  expect(await collect(scrollIndex)).toBe(codeOf('e_notget'))
  // a better piece for the same slot makes this one spare
  const betterScroll = pieceOf(holy, 2, scrollIndex)
  give(player, betterScroll)
  expect(await collect(scrollIndex)).toBe(0)
  expect(await collect(scrollIndex)).toBe(codeOf('e_got'))
  const [noIndex, noLevel] = [7, 9]
  expect(await collect(noIndex)).toBe(codeOf('e_param'))
  expect(await collect(0, noLevel)).toBe(codeOf('e_param'))
  expect(life()).toBe(before + lifeFrom(scroll))
  expect(countOf(player, scroll)).toBe(0)
  expect(countOf(player, betterScroll)).toBe(1)

  for (const [index, piece] of pieces.entries()) {
    if (piece === scroll) continue
    // one to hand in, and one to keep
    for (const _ of [1, 2]) give(player, piece)
    expect(await collect(index)).toBe(0)
  }
  const gained = pieces.reduce((sum, piece) => sum + lifeFrom(piece), 0)
  expect(countOf(player, crossbow)).toBe(1)
  expect(life()).toBe(before + gained + lifeOf(suit?.magic, suit?.magicPars))
})

test("the holy blade grows with its wearer's kills, and the next blade that he wears keeps them", async () => {
  const { server, ann, player } = await startWithPlayer()
  setLevel(player, 100)
  const { game } = server
  const wearBlade = async (tier: number) => {
    give(player, pieceOf(holy, tier, BLADE))
    const blade = player.role.items?.at(-1) as Item
    expect((await ann.result(ProtoId.C_551, requestToWear(blade))).result).toBe(0)
    return blade
  }
  const kill = (times: number) => {
    const prey = new Monster(table('MonsterCfg')[0] as ConstructorParameters<typeof Monster>[0])
    prey.harm.set(player, 1)
    for (let i = 0; i < times; i++) game.announce('killed', prey, player)
  }
  /** How many attributes a blade has from its growth. */
  const growth = ({ randomMagics = [] }: Item) =>
    randomMagics.filter(({ type }) => type === EquipMagicType.EquipGrowMagic).length
  // kills without a blade don't count
  kill(30)
  const first = await wearBlade(1)
  expect(first.killMonsterCount).toBe(0)
  expect(growth(first)).toBe(0)
  const before = player.force.maxHp
  const [stage] = table('EquipGrowCfg')
  kill(stage?.count ?? 0)
  expect(first.killMonsterCount).toBe(stage?.count)
  expect(growth(first)).toBeGreaterThan(0)
  expect(player.force.maxHp).toBeGreaterThan(before)
  expect(await ann.next(ProtoId.S_580)).toMatchObject({
    count: 1,
    totalCount: table('EquipGrowCfg').length,
    magics: [{ attribute: 'publicAttackValue' }, { attribute: 'hpValue' }],
  })
  const second = await wearBlade(2)
  expect(growth(first)).toBe(0)
  expect(growth(second)).toBeGreaterThan(0)
  expect(second.killMonsterCount).toBe(stage?.count)
  expect(itemAt(player, BAG, first.currentIndexY)).toBe(first)
})
