// A character that plays by itself as a careful player would, and counts its kills, potions and deaths.
import { systems } from '../../content/systems'
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import type { JOB } from '../../src/config/enums'
import { tracks } from '../../src/forging/levels/tracks'
import { suitsJob } from '../../src/items/things/suited'
import type { MonsterRow } from '../../src/world/tables'
import { randomCellNear } from '../base/dice'
import bag, { BAG, countOf, type Item, WORN } from '../base/goods/bag'
import drops from '../combat/drops'
import forging from '../forging/levels'
import type { Game } from '../Game'
import items from '../items/use'
import { Bot } from '../world/Bot'
import { distance } from '../world/cells'
import { Drop } from '../world/Drop'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'
import { mayHarm } from '../world/relations'

/** The part of its life below which the character drinks a potion. */
const CAREFUL = 0.6
/** The number of items above which it throws useless gear away. */
const MOST_ITEMS = 50
/** Leaves it to the server in which slot gear is worn. */
export const ANY_SLOT = -1
/** Ms until a killed monster of `surround` is replaced. */
const RESPAWN_TIME = 12_000
/** How many monsters a pack has, and how many cells they are at most from its middle. */
const PACK_SIZE = 7
const PACK_RADIUS = 7

/** The quality of elites, which it leaves alone like bosses. */
const ELITE = 2

/** Hunts suitable monsters, drinks potions, picks up loot, puts on better gear, and strengthens it. */
export class Learner extends Bot {
  /** The server treats it as a player, so that it gets loot and monsters attack it as usual. */
  override readonly isBot = false
  kills = 0
  potions = 0
  deaths = 0

  /** With `isPractised`, its skills have the usual level, else the lowest one. */
  constructor(game: Game, job: JOB, lv: number, map: string, isPractised = false) {
    // characters of one game differ in their level, their job or their practice
    const id = `x${lv}_${job}${isPractised ? '_old' : ''}`
    // any cell will do, since maps have no obstacles in tests
    super(game, { id, account: '', name: id, job, sex: 1, lv, exp: 0, created: 0, map, x: 70, y: 24 })
    if (!isPractised) for (const skill of Object.values(this.role.skills ?? {})) skill.lv = 1
    game.world.region(map, this).put(this, this.role)
  }

  protected override prey(): Monster | undefined {
    const all = [...(this.region?.entities.values() ?? [])].filter(
      monster => monster instanceof Monster && mayHarm(this, monster) && monster.row.quality < ELITE,
    ) as Monster[]
    const best = Math.max(1, ...all.map(monster => monster.lv).filter(lv => lv <= this.lv + 1))
    // prefers the monster that it fights already, and monsters of the best level
    const costOf = (monster: Monster) =>
      distance(this, monster) - (monster.harm.has(this) ? 30 : 0) + (monster.lv === best ? 0 : 300)
    return all.sort((a, b) => costOf(a) - costOf(b))[0]
  }

  override fall(): void {
    super.fall()
    this.deaths++
  }

  override turn(now: number): void {
    super.turn(now)
    if (this.isDead) return
    if (drinkPotion(this, now)) this.potions++
    const near = this.region?.near(this, { x: 8, y: 8 }) ?? []
    const list = near.filter(drop => drop instanceof Drop && drop.isFor(this)).map(drop => drop.id)
    if (list.length) drops.requests?.[ProtoId.C_512]?.(this, { list })
    for (const item of this.role.items ?? [])
      if (this.#isBetter(item)) bag.requests?.[ProtoId.C_551]?.(this, { ...placeOf(item), wanted: ANY_SLOT })
    if ((this.role.items?.length ?? 0) > MOST_ITEMS) this.#clearOut()
    this.#forge()
  }

  /** Strengthens the weakest slot if it has enough coins and stones to be sure of success. */
  #forge(): void {
    const { slots, step } = tracks.strengthening
    const levels = Array.from({ length: slots }, (_, i) => this.role.slots?.[`strenList_${WORN}`]?.[i] ?? 0)
    const slot = levels.indexOf(Math.min(...levels))
    const { coins = 0, things: [[stone, count] = ['', 0]] = [] } =
      step(findRow, slot, levels[slot] ?? 0) ?? {}
    const { bindMoney = 0, lv } = this.role
    if (lv < systems.so_qianghua.opens || !stone || countOf(this, stone) < count || bindMoney < coins) return
    forging.requests?.[ProtoId.C_556]?.(this, { weidu: WORN, buwei: slot, count })
  }

  /** Throws useless gear away, to have room for potions. */
  #clearOut(): void {
    const isSpareGear = ({ id, currentIndexX }: Item) => currentIndexX === BAG && findRow('EquipCfg', id)
    this.role.items = this.role.items?.filter(item => !isSpareGear(item) || this.#isBetter(item)) ?? []
  }

  #isBetter({ id, currentIndexX }: Item): boolean {
    const gear = currentIndexX === BAG && findRow('EquipCfg', id)
    if (!gear || (gear.needLv ?? 0) > this.lv || !suitsJob(gear, this.role.job)) return false
    const worn = this.role.items?.find(
      item => item.currentIndexX === gear.otherIndex && item.currentIndexY === gear.putSpace,
    )
    return (findRow('EquipCfg', worn?.id ?? '')?.itemLv ?? 0) < gear.itemLv
  }

  /** Replaces all monsters of its map by five packs of one kind, which respawn as on a real hunting ground. */
  surround(kind: MonsterRow): void {
    this.clearMap()
    // the middle of each pack, in cells from the character
    for (const [x, y] of [
      [0, -10],
      [16, -4],
      [10, 14],
      [-10, 14],
      [-16, -4],
    ] as const)
      for (let i = 0; i < PACK_SIZE; i++) this.#spawn(kind, this.x + x, this.y + y)
  }

  /** Removes everybody else from its map. */
  clearMap(): void {
    for (const entity of [...(this.region?.entities.values() ?? [])])
      if (entity !== this) this.region?.leave(entity)
  }

  #spawn(kind: MonsterRow, x: number, y: number): void {
    const { region, game } = this
    const monster = new Monster(kind)
    const { fall } = monster
    monster.home = randomCellNear(game, { x, y }, PACK_RADIUS)
    monster.fall = () => {
      this.kills++
      fall.call(monster)
      region?.after(RESPAWN_TIME, () => this.#spawn(kind, x, y))
    }
    region?.put(monster, monster.home)
  }
}

/** The start of the ids of all potions for life. */
const POTION_PREFIX = '29000'

/** Drinks a potion if the character's life is low. Returns whether it did. */
export function drinkPotion(player: Player, now: number): boolean {
  const { role, lv, hp, force, readyAt } = player
  const potion = role.items?.findLast(
    ({ id }) => id.startsWith(POTION_PREFIX) && (findRow('ItemCfg', id)?.needLv ?? 0) <= lv,
  )
  if (!potion || hp >= force.maxHp * CAREFUL || (readyAt.get('hp') ?? 0) > now) return false
  items.requests?.[ProtoId.C_502]?.(player, placeOf(potion))
  return true
}

const placeOf = ({ currentIndexX: container, currentIndexY: slot, realId }: Item) => ({
  container,
  slot,
  realId,
})
