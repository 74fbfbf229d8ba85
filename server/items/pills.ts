// Experience pills (经验丹): kills give more experience for an hour of play. If a player has taken several kinds, the
// strongest works first, and the others wait for their turn.
import { buffOf, pills } from '../../content/items/pills'
import { notify } from '../base/people/someone'
import { feature } from '../feature'
import type { Player } from '../world/Player'

declare module '../base/Role' {
  interface Role {
    /** Ms of play for which the character's pills still work, by their factor. */
    pills?: Record<string, number>
  }
}

const MINUTE = 60_000
const SECOND = 1_000

/** By how much a player's pills multiply the experience of a kill now; 1 without one. */
export const pillFactorOf = ({ role: { pills = {} } }: Player): number =>
  Math.max(1, ...Object.keys(pills).map(Number))

/** Gives the player the buff of the pill that works now, and takes those of all others away. */
function showBuff(player: Player): void {
  const now = pillFactorOf(player)
  for (const { factor } of pills)
    if (factor !== now && player.buffs.has(buffOf(factor))) player.buffs.remove(buffOf(factor))
  const left = player.role.pills?.[now]
  if (left) player.buffs.add(buffOf(now), left, player)
}

export default feature({
  effects: {
    M_JingYanDan(player, minutes, count, [, factor]) {
      const all = player.role.pills ?? {}
      const key = String(factor)
      player.role.pills = { ...all, [key]: (all[key] ?? 0) + minutes * MINUTE * count }
      showBuff(player)
    },
  },

  // the pill's time didn't pass while the player was away
  arrived: showBuff,

  /** The pill's time doesn't pass while the player is dead or disconnected. */
  everySecond(game) {
    for (const player of game.players.values()) {
      const { role, isDead, isHelpless } = player
      if (!role.pills || isDead || isHelpless) continue
      const now = pillFactorOf(player)
      const left = (role.pills[now] ?? 0) - SECOND
      const { [now]: _, ...others } = role.pills
      if (left > 0) role.pills = { ...others, [now]: left }
      else {
        if (Object.keys(others).length) role.pills = others
        else delete role.pills
        notify(player, 'e_pill_over', pills.find(({ factor }) => factor === now)?.name ?? '')
      }
      // a death or a journey to another server ends all buffs; the pill's is given again
      if (left <= 0 || !player.buffs.has(buffOf(now))) showBuff(player)
    }
  },
})
