// The thieves of the golden tree: once all have fallen, their king comes. They are as strong as those who hunt them.
import { placesOf, tree } from '../../content/events'
import * as plan from '../../content/progression'
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import type { Game } from '../Game'
import { huntersOf } from '../hunt'
import { sharedRegion } from '../lairs'
import { notify } from '../people'
import { runOf } from '../schedule'
import type { Cell } from '../world/cells'
import { Drop } from '../world/Drop'
import { Monster } from '../world/Monster'
import type { Player } from '../world/Player'
import type { Region } from '../world/Region'
import { lay } from './drops'

const [BEATEN, PRESENT, AWAITED] = [0, 1, 2]
/** What they have in their pockets, in minutes of hunting; the king has so many purses for each who fought him. */
const [POCKET, HOARD, PURSES] = [0.8, 1, 8]
const [COINS, FREE_COINS, LESSON] = ['280101', '280001', '290601']

/**
 * One round in a region: thieves first, then the king, then over. A new round replaces the whole
 * object, which also forgets the old king.
 */
interface Raid {
  left: number
  king?: Monster
  isOver: boolean
}
const raids = new WeakMap<Region, Raid>()

/** Their level: that in the middle of all who play and may come. */
export function levelNow(game: Game, opens = tree.opens): number {
  // Levels 40, 50, 60 and 70 give index 4 >> 1 = 2, so 60: the upper of the two in the middle.
  // With nobody high enough it is opens.
  const levels = [...game.players.values()].map(({ lv }) => lv).filter(lv => lv >= opens)
  return levels.sort((a, b) => a - b)[levels.length >> 1] ?? opens
}
function bring(
  region: Region,
  template: string,
  { x, y }: Cell,
  strength: plan.Strength,
): Monster | undefined {
  const kind = row('MonsterCfg', template)
  if (!kind) return undefined
  const { hp, attack, armour } = strength
  // An attack of 100 ranges from about 85 to 115; armour has the same lower and upper end.
  const force = { maxHp: hp, attack: [attack * 0.85, attack * 1.15], armour: [armour, armour] } as const
  const one = new Monster(kind, { ...force, spellArmour: force.armour }, levelNow(region.game))
  one.home = { x, y }
  one.radius = 6
  region.put(one, one.home)
  return one
}

function begin(region: Region): void {
  // The copy lets monsters leave while the loop runs. Those of an earlier round have to go, as
  // their deaths would count against the new number of thieves.
  for (const one of [...region.entities.values()]) if (one instanceof Monster) region.leave(one)
  raids.set(region, { left: tree.thieves, isOver: false })
  const { hp, attack, armour } = plan.monster(levelNow(region.game))
  const { hunts } = placesOf(tree)
  for (let i = 0; i < tree.thieves; i++) {
    const [x = 0, y = 0] = hunts[i % hunts.length] ?? []
    // The offset spreads thieves who share a spot: number 5 stands at x + 2 and y - 1, from (5 %
    // 3) * 2 - 2 and (5 >> 2) - 2.
    bring(region, tree.thief, { x: x + (i % 3) * 2 - 2, y: y + (i >> 2) - 2 }, { hp: hp * 2, attack, armour })
  }
}

function stateOf(game: Game, region: Region, end = runOf(game, tree.id)?.end ?? 0) {
  // A region without a raid reads as over, with no thieves left.
  const { left, king, isOver } = raids.get(region) ?? { left: 0, isOver: true }
  return {
    time: String(Math.max(0, end - game.date())),
    ...{ count: left, type: tree.thieves, status: isOver ? BEATEN : king ? PRESENT : AWAITED },
    bossId: king?.id ?? '',
  }
}
const tell = (region: Region, end?: number): void => {
  for (const player of region.players) player.send(ProtoId.S_111, stateOf(region.game, region, end))
}

/** Gold falls out of their pockets, as much as whoever has felled them earns elsewhere. */
const purse = (player: Player, minutes: number, coin = COINS): Drop =>
  new Drop(coin, plan.coins(minutes, player.lv), player)

export default feature({
  opened(region) {
    if (region.map === tree.map) begin(region)
  },
  // This starts the round in a region that stands already; opened does so for one that comes into
  // being later.
  begins(game, id) {
    const region = id === tree.id && sharedRegion(game, tree.map)
    if (region) begin(region)
  },
  ends(game, id) {
    const region = id === tree.id && sharedRegion(game, tree.map)
    if (!region) return
    const raid = raids.get(region)
    if (raid) raid.isOver = true
    // The 0 takes the place of the schedule's end, so that clients see no time left.
    tell(region, 0)
  },

  killed(victim) {
    const { region } = victim
    const raid = region && raids.get(region)
    if (!region || !raid || !(victim instanceof Monster)) return
    const { owner } = victim
    if (victim === raid.king) {
      raid.isOver = true
      // Each hunter who is no bot gets drops of his own, four purses of either coin and one
      // lesson, while a thief pays just his owner.
      for (const player of huntersOf(victim).keys())
        if (!player.isBot)
          lay(region, victim, [
            ...Array.from({ length: PURSES }, (_, i) => purse(player, HOARD, i % 2 ? COINS : FREE_COINS)),
            new Drop(LESSON, 1, player),
          ])
    } else if (victim.row.id === tree.thief) {
      if (owner) lay(region, victim, [purse(owner, POCKET)])
      raid.left--
      if (!raid.left) callKing(region, raid)
    }
    // Comes after callKing, so that the message for the last thief already carries the king's id.
    tell(region)
  },

  requests: {
    [ProtoId.C_116]: ({ region, game }) => (region?.map === tree.map ? stateOf(game, region) : {}),
  },
})

function callKing(region: Region, raid: Raid): void {
  const [x = 0, y = 0] = placesOf(tree).hunts[1] ?? []
  // The level is taken anew, so players who came or left since the start change how strong he is.
  const king = bring(region, tree.king, { x, y }, plan.boss(levelNow(region.game)))
  // killed knows the king by this very object. If his row is missing, the state stays at AWAITED.
  if (king) raid.king = king
  for (const player of region.players) notify(player, 'e_king_comes')
}
