// When its owner is hard pressed, a partner that has grown becomes one with him for a while.
import { fusion, fusionLevel } from '../../content/character/partners'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { notify } from '../base/people/someone'
import { feature } from '../feature'
import { Partner } from '../world/Partner'
import type { Player } from '../world/Player'
import { dismiss, join } from './companions'

/** Ms after a blow for which its owner is still in a fight. */
const FIGHT = 3_000
/** The name of its rest among the things that take time. */
const REST = 'fusion'

export default feature({
  attributes: { [ATT.huoban_heti_skill_lv]: ({ partner = 0 }) => fusionLevel(partner) },

  // its state ends with its time, with a death, and while the player was away
  everyTurn(player, now) {
    if (player.fusion) {
      if (!player.buffs.has(player.fusion)) split(player, now)
    } else if (isPressed(player, now)) fuse(player)
  },
})

const isPressed = (player: Player, now: number): boolean =>
  now - player.hurtAt < FIGHT &&
  !player.isDead &&
  player.hp < player.force.maxHp * fusion.below &&
  now >= (player.ready.get(REST) ?? 0)

function fuse(player: Player): void {
  const level = fusionLevel(player.role.partner ?? 0)
  const partner = [...player.followers].find(one => one instanceof Partner)
  if (!level || !partner) return
  player.fusion = fusion.buff(level)
  player.buffs.add(player.fusion, fusion.time, player)
  player.recover((player.force.maxHp * fusion.heals(level)) / 100)
  notify(player, 'e_heti', String(fusion.heals(level)), String(fusion.attack(level)))
  tell(player, partner)
  dismiss(player, partner, { silently: true })
}

/** They are two again, wherever the player is by now. */
function split(player: Player, now: number): void {
  player.fusion = undefined
  player.ready.set(REST, now + fusion.rest)
  const partner = new Partner(player)
  join(player, partner)
  tell(player, partner)
}

/** The player hears what has become of them, and all who see the partner whether it is there. */
function tell(player: Player, partner: Partner): void {
  player.send(ProtoId.S_736, player.partner)
  partner.tell(ProtoId.S_740, partner.sight().entry)
}
