// Monsters and bosses (怪物). Their strength follows from their level and their way of fighting.
import { SUMMONED } from '../../src/world/figures/CritterConst'
import type { MonsterRow } from '../../src/world/tables'
import { cardsOf } from '../cultivation/codex'
import { bossDrops, eliteDrops, ordinaryDrops } from '../drops'
import * as ways from '../grounds/ways'
import * as plan from '../progression'
import { rows } from '../rows'

/** Where the ids in a monster's row lead. */
export const references = {
  mapId: 'MapCfg',
  skills: 'SkillCfg',
  drops: ['ItemCfg', 'EquipCfg'],
  rewards: ['ItemCfg', 'EquipCfg'],
} as const

type More = Omit<Partial<MonsterRow>, 'maxHp' | 'attack' | 'exp'> & ways.Way

/** An ordinary monster. Tougher ones give more experience. */
export function monster(id: string, name: string, resId: number, lv: number, more: More): MonsterRow {
  const { tough = 1, strong = 1, ...row } = more
  const { hp, attack, armour } = plan.monster(lv)
  const { drops = [...ordinaryDrops(lv), ...cardsOf(id)] } = row
  return {
    id,
    name,
    resId,
    lv,
    mainType: 1,
    subType: 0,
    quality: 0,
    maxHp: Math.round(hp * tough),
    attack: Math.round(attack * strong),
    defence: armour,
    exp: Math.round((plan.expPerKill(lv) * (1 + tough) * (1 + strong)) / 4),
    view: 2,
    speed: 150,
    dropRule: 1,
    ...row,
    drops,
    rewards: drops.map(([item, , count = 1]) => [item, count]),
  }
}

/**
 * The scales of figures that differ from the usual one, so that every boss is one and a half times as high as a player,
 * even on four legs.
 */
const scales: readonly [scale: number, ...figures: number[]][] = [
  [1.7, 602102],
  [1.5, 602114],
  [
    1.4, 602122, 602135, 602146, 602156, 602159, 602177, 602179, 602180, 602186, 602187, 602188, 602197,
    602198, 602207, 602208, 602212, 602213, 602214, 602215, 602216, 602220, 602222,
  ],
]
/** Whether a figure is one of the many later bosses, whose pictures are smaller than those of the first ones. */
const hasSmallPictures = (figure: number): boolean => figure > 602130 && figure < 602300
const scaleOf = (figure: number): number =>
  scales.find(([, ...figures]) => figures.includes(figure))?.[0] ?? (hasSmallPictures(figure) ? 1.6 : 1.3)
/** The `quality` of elites. Unlike a boss's, their defeat isn't announced and brings no reward for guilds. */
export const ELITE = 2
/** An elite: a larger and stronger monster, which otherwise fights in the given way. */
export const eliteMonster = (
  id: string,
  name: string,
  resId: number,
  lv: number,
  { way, ...more }: Partial<MonsterRow> & { way: ways.Way },
): MonsterRow =>
  monster(id, name, resId, lv, {
    ...ways.elite(way),
    quality: ELITE,
    nameColor: '#6fc3ff',
    modleScale: 1.3,
    drops: eliteDrops(lv),
    ...more,
  })

const BOSS = 3
/** The burning ground under a boss. */
const AURA = 47101

/** A boss of a level, with the cell where it stands. */
export function boss(
  id: string,
  name: string,
  resId: number,
  lv: number,
  place: [x: number, y: number],
  more: More,
): MonsterRow {
  const { hp, attack, armour } = plan.boss(lv)
  const drops = more.drops ?? [...bossDrops(lv), ...cardsOf(id)]
  return {
    ...monster(id, name, resId, lv, more),
    maxHp: hp,
    attack,
    defence: armour,
    needAttack: plan.attackForBoss(lv),
    exp: plan.exp(plan.bossMinutes(lv), lv),
    speed: 190,
    hitBack: 0,
    modleScale: scaleOf(resId),
    footRes: AURA,
    // it doesn't attack by itself
    view: more.view ?? 0,
    quality: BOSS,
    // players can take the soul of a boss that has a card in the codex
    ...(cardsOf(id).length && { isshehun: 1 }),
    nameColor: '#ff9600',
    mapPoints: [place],
    referPoints: [place],
    referId: [id],
    mapPointsicon: 'map_boss',
    drops,
    // the most valuable drops come first in its picture
    rewards: drops
      .slice(0, 9)
      .reverse()
      .map(([item, , count = 1]) => [item, count]),
  }
}

const cave = { mapId: 'm3011', view: 7 }

export default rows('MonsterCfg', { references }, [
  monster('301101', '幽冥骷髅', 601104, 14, { ...ways.reaches, ...cave }),
  monster('301102', '洞窟毒蛛', 601105, 14, { ...ways.poisons, ...cave }),
  // it calls monsters of the first tier for help
  boss('301201', '幽冥牛将', 602131, 18, [30, 14], { ...ways.boss('earth', 'slam', 'charge')(1), ...cave }),
  // the taoist's companions, whose strength follows from their master's
  monster('Zh100101', '白虎', 601100, 1, {
    mainType: SUMMONED,
    nameColor: '#64ea1a',
    view: 6,
    speed: 260,
    skills: ['30000001'],
    drops: [],
  }),
  monster('Zh100105', '骨龙', 601154, 1, {
    mainType: SUMMONED,
    nameColor: '#64ea1a',
    view: 6,
    speed: 260,
    skills: ['30030001'],
    drops: [],
  }),
])
