// Fusion (合体): a partner from the second tier on merges with its owner for a while when he is in danger.
import { fusion, fusionLevel } from '../../content/character/partners'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { notify } from '../base/people/someone'
import { feature } from '../feature'
import { Partner } from '../world/Partner'
import type { Player } from '../world/Player'
import { dismiss, join } from './companions'

/** A player counts as fighting for this many ms after a hit. */
const FIGHT = 3_000
/** The key of the rest after a fusion among the player's cooldowns. */
const REST = 'fusion'

export default feature({
  attributes: { [ATT.huoban_heti_skill_lv]: ({ partner = 0 }) => fusionLevel(partner) },

  // the buff ends after its time, with the player's death, or while he is offline
  everyTurn(player, now) {
    if (player.fusion) {
      if (!player.buffs.has(player.fusion)) split(player, now)
    } else if (isInDanger(player, now)) fuse(player)
  },
})

const isInDanger = (player: Player, now: number): boolean =>
  now - player.hurtAt < FIGHT &&
  !player.isDead &&
  player.hp < player.force.maxHp * fusion.below &&
  now >= (player.readyAt.get(REST) ?? 0)

function fuse(player: Player): void {
  const level = fusionLevel(player.role.partner ?? 0)
  const partner = [...player.followers].find(follower => follower instanceof Partner)
  if (!level || !partner) return
  player.fusion = fusion.buff(level)
  player.buffs.add(player.fusion, fusion.time, player)
  player.recover((player.force.maxHp * fusion.heals(level)) / 100)
  notify(player, 'e_heti', String(fusion.heals(level)), String(fusion.attack(level)))
  sendState(player, partner)
  dismiss(player, partner, { silently: true })
}

/** Ends the fusion: the partner appears next to its owner again. */
function split(player: Player, now: number): void {
  player.fusion = undefined
  player.readyAt.set(REST, now + fusion.rest)
  const partner = new Partner(player)
  join(player, partner)
  sendState(player, partner)
}

/** Sends the partner's state to its owner, and to all players who see it. */
function sendState(player: Player, partner: Partner): void {
  player.send(ProtoId.S_736, player.partner)
  partner.tell(ProtoId.S_740, partner.sight().entry)
}
