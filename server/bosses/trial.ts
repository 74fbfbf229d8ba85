// The trial tower (天关): the player pays for a floor and defeats its guards; then its keeper appears, whose treasure he wins.

import { type Floor, floors, guardId, keeperId, TICKET, trialDays } from '../../content/bosses/trial'
import { exp } from '../../content/progression'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { COST_MONEY_TYPE } from '../../src/config/enums'
import { broadcast } from '../base/broadcast'
import { randomCellNear } from '../base/dice'
import { closeLater, openCopy, spawnAtLevel } from '../base/fights/instances'
import { deliver } from '../base/goods/mail'
import { charge, needPrice } from '../base/goods/price'
import { giveExp } from '../base/growth/character'
import { notify } from '../base/people/someone'
import { Refusal } from '../base/Refusal'
import { runOf } from '../base/schedule'
import { feature } from '../feature'
import { tell } from '../world/attributes'
import { copyFor } from '../world/copies'
import { Monster } from '../world/Monster'
import { entrance } from '../world/maps'
import type { Player } from '../world/Player'
import type { Region } from '../world/Region'
import { needFlyOut, needSystem } from '../world/rules'
import { travel } from '../world/travel'

declare module '../base/Role' {
  interface Role {
    /** How many floors the character has cleared since it last began at the bottom. */
    towerFloor?: number
    /** The floor that the character has paid for and not cleared yet. */
    towerPaid?: number
  }
}

/** The ways to pay for a floor. */
const [BY_CHARMS, BY_TICKET] = [1, 2]
/** How many guards a floor has. */
const GUARDS = 5
/** The experience of a floor, in minutes of hunting. */
const EXP_MINUTES = 1

interface Fight {
  floor: Floor
  /** The level of the guards and the keeper: that of the player as he entered. */
  lv: number
  guards: Set<Monster>
  keeper?: Monster
  /** The message about the victory, to send it again. `isSet` is 0 after the last floor, when the climb begins again. */
  won?: { items: { id: string; count: number }; isSet: number }
}
const fights = new WeakMap<Region, Fight>()

/** How many enemies are left, including the keeper, who appears last. */
const stateOf = ({ guards, won }: Fight) => ({
  left: won ? 0 : guards.size + 1,
  total: GUARDS + 1,
})

/** Sets how many floors the player has cleared, from the lowest up. */
export function setClearedFloors(player: Player, count: number): void {
  player.role.towerFloor = count
  tell(player, { [ATT.attr_tower_floor]: count })
}

/** Notes which floor is paid for; 0 for none. */
function setPaidFloor(player: Player, floor: number): void {
  player.role.towerPaid = floor
  tell(player, { [ATT.attr_tower_paid]: floor })
}

function begin(region: Region, floor: Floor, lv: number): void {
  const [x = 0, y = 0, radius = 0] = floor.ground.places.hunts[0] ?? []
  // not at the edge of the place, which may touch a wall
  const guards = Array.from({ length: GUARDS }, () =>
    spawnAtLevel(region, guardId(floor), randomCellNear(region.game, { x, y }, radius * 0.6), lv),
  )
  fights.set(region, { floor, lv, guards: new Set(guards) })
}

function callKeeper(region: Region, fight: Fight): void {
  const [x = 0, y = 0] = fight.floor.ground.places.hunts[0] ?? []
  fight.keeper = spawnAtLevel(region, keeperId(fight.floor), { x, y }, fight.lv)
  for (const player of region.players) notify(player, 'e_trial_keeper', fight.keeper.row.name)
}

/**
 * Gives the treasure. The floor only counts if it is still the player's next one: at midnight his count goes back to 0, even
 * during a fight.
 */
function finish(player: Player, fight: Fight): void {
  const { index, treasure } = fight.floor
  const { role } = player
  const isLast = index === floors.length
  if (index === role.towerPaid) setPaidFloor(player, 0)
  if (index === (role.towerFloor ?? 0) + 1) setClearedFloors(player, isLast ? 0 : index)
  deliver(player, { title: 'mail_trial', text: ['mail_trial_text', index], things: [treasure] })
  giveExp(player, exp(EXP_MINUTES, player.lv))
  const [id, count] = treasure
  fight.won = { items: { id, count }, isSet: isLast ? 0 : 1 }
  player.send(ProtoId.S_120, fight.won)
}

export default feature({
  record: ({ role }) => ({ tianGuanFloor: role.towerFloor ?? 0, tianGuanPaid: role.towerPaid ?? 0 }),
  newDay({ role }) {
    if (role.towerFloor) role.towerFloor = 0
  },

  killed(victim) {
    const { region } = victim
    const fight = region && fights.get(region)
    if (!region || !fight || fight.won || !(victim instanceof Monster)) return
    if (victim === fight.keeper) {
      for (const player of region.players) finish(player, fight)
      closeLater(region)
    }
    // creatures that players have summoned aren't among the guards, and don't count
    else if (!fight.guards.delete(victim)) return
    else if (!fight.guards.size) callKeeper(region, fight)
    broadcast(region.players, ProtoId.S_119, stateOf(fight))
  },

  requests: {
    /** Enters the next floor, and pays for it unless it is paid for. */
    [ProtoId.C_118](player, { floor: index, way, price: shown }) {
      needSystem(player, 'so_tianguan')
      const { role, place, game, lv } = player
      const floor = floors[index - 1]
      if (!floor || index !== (role.towerFloor ?? 0) + 1) throw new Refusal('e_trial_floor')
      if (player.isDead) throw new Refusal('e_dead')
      // from a cleared floor the player may go on to the next one, though transfers don't lead out of it
      const isInside = floors.some(({ map }) => map === place.map)
      if (!isInside) needFlyOut(player)
      // a player who left the fight goes back to it; once its map has closed, he begins again without paying
      const open = copyFor(player, floor.map)
      if (open && !fights.get(open)?.won) {
        if (player.region !== open) travel(player, entrance(floor.map))
        return
      }
      const price = runOf(game, trialDays) ? floor.cheaper : floor.charms
      if (role.towerPaid !== index) {
        if (way === BY_CHARMS) {
          needPrice(shown, price)
          charge(player, { coins: price, kind: COST_MONEY_TYPE.GOLD_ALL })
        } else if (way === BY_TICKET) charge(player, { things: [[TICKET, floor.tickets]] })
        else throw new Refusal('e_fail')
        setPaidFloor(player, index)
      }
      openCopy(floor.map, [player], region => begin(region, floor, lv))
    },

    /** The state of the fight. On a cleared floor the message about the victory is sent again, too. */
    [ProtoId.C_119](player) {
      const fight = player.region && fights.get(player.region)
      if (!fight) return {}
      if (fight.won) player.send(ProtoId.S_120, fight.won)
      return stateOf(fight)
    },

    /** The grand prizes, and which of them the player has won since he began at the bottom. */
    [ProtoId.C_121]: ({ role }) => ({
      items: floors
        .filter(({ isGrand }) => isGrand)
        .map(({ index, treasure: [id, count] }) => ({
          id,
          count,
          isWon: index <= (role.towerFloor ?? 0) ? 1 : 0,
        })),
    }),
  },
})
