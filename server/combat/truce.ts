// Whoever falls to other players again and again is left alone by all of them for a while, until he strikes one himself:
// nobody's evening is another one's prey.
import { row } from '../../content/tables'
import { feature } from '../feature'
import { notify } from '../people'
import { Player } from '../world/Player'
import { isOutlaw, TRUCE } from '../world/relations'
import { noteCost } from './death'

/** So many defeats within so many ms bring it. */
const [DEFEATS, WITHIN] = [3, 600_000]
const LASTS = 600_000

/** When each fell to others lately, and until when he is left alone. */
const defeats = new WeakMap<Player, number[]>()
const truces = new WeakMap<Player, number>()

/** Contests have their own ways back, and who kills without need asks for what he gets. */
const isFair = (victim: Player): boolean =>
  victim.camp !== undefined || isOutlaw(victim) || row('MapCfg', victim.place.map)?.isArena === 1

export default feature({
  killed(victim, killer) {
    if (!(victim instanceof Player && killer instanceof Player) || killer === victim) return
    if (victim.isBot || isFair(victim)) return
    const now = victim.game.now()
    const recent = [...(defeats.get(victim) ?? []).filter(at => now - at < WITHIN), now]
    defeats.set(victim, recent)
    if (recent.length < DEFEATS) return
    defeats.delete(victim)
    truces.set(victim, now + LASTS)
    noteCost(victim, 'e_truce', String(LASTS / 60_000))
    notify(killer, 'e_truce_foe', victim.role.name)
  },

  // states end with a death and a journey to another server; this one begins with it
  turn(player, now) {
    const left = (truces.get(player) ?? 0) - now
    if (left > 0 && !player.isDead && !player.buffs.has(TRUCE)) player.buffs.add(TRUCE, left, player)
  },
  harmed(_victim, by) {
    if (truces.delete(by)) by.buffs.remove(TRUCE)
  },
})
