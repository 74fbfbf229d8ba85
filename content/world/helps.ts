// The ways to items that players look for (`HelpCfg`). They lead to monsters that really drop the item.
import type { GetWay, Help } from '../../src/ui/tables'
import { bossId, grounds, kindAt, monsterId, type PlacedGround } from '../grounds'
import { homeOf, travelTo } from '../story/tell'
import monsters from '../tables/MonsterCfg.grounds'

/** The drops of each monster on the hunting grounds. */
const dropsOf = new Map(
  monsters.entries.map(([id, { drops = [] }]) => [id, new Set(drops.map(([item]) => item))]),
)
/** Whether a monster drops an item, both by their ids. */
const isDroppedBy = (monster: string, item: string): boolean => dropsOf.get(monster)?.has(item) ?? false

/** The way to the boss of a hunting ground. */
export function atBoss(ground: PlacedGround | undefined): Pick<Help, 'getWay1'> {
  if (!ground) return {}
  const { name, map, boss, places } = ground
  const [x, y] = places.boss
  return {
    getWay1: [[`击败${name}的${boss.name}`, '前往'], travelTo('gotofight', map, x, y, bossId(ground))],
  }
}
/** The hunting grounds whose bosses drop an item. */
export const groundsWhereBossDrops = (item: string): PlacedGround[] =>
  grounds.filter(ground => isDroppedBy(bossId(ground), item))
/** The names of hunting grounds, as a text. */
export const namesOf = (lands: readonly PlacedGround[]): string => lands.map(({ name }) => name).join('、')

/** The way to the monsters of a hunting ground, or of one of its places. */
export const wayToGround = (
  { name, map, places: { hunts } }: PlacedGround,
  place = hunts[0],
): GetWay | undefined =>
  place && [[`击败${name}的妖兽`, '前往'], travelTo('gotofight', map, place[0], place[1])]
/** The way to the first ordinary monsters that drop an item. */
export function atMonsters(item: string): Pick<Help, 'getWay1'> {
  for (const ground of grounds) {
    const place = ground.places.hunts.find((_, hunt) =>
      isDroppedBy(monsterId(ground, kindAt(ground, hunt)), item),
    )
    const getWay1 = place && wayToGround(ground, place)
    if (getWay1) return { getWay1 }
  }
  return {}
}
/** The way to something that players collect. */
export const wayToCollect = (name: string, id: string): GetWay => [
  [`采集${name}`, '前往'],
  travelTo('collect', id, ...homeOf(id)),
]
/** The way to items that all monsters drop: the hunting ground for the player's level. */
export const wayToAnyMonster: GetWay = [['击败各处的妖兽', '前往'], ['hunt']]
