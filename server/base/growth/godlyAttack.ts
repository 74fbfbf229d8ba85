import { attackOf } from '../../../content/bosses/skyTower'
import { findRow } from '../../../content/tables'
import { ItemIndex } from '../../../src/items/things/ItemConst'
import type { Player } from '../../world/Player'

/** The attack against gods and demons (神魔) that a player has from special gear. */
export const vereDiAttack = ({ role }: Player): number =>
  (role.items ?? [])
    .filter(({ currentIndexX }) => currentIndexX === ItemIndex.vereDiEquip)
    .reduce(
      (sum, { id, currentIndexY }) => sum + attackOf(findRow('EquipCfg', id)?.itemLv ?? 1, currentIndexY),
      0,
    )

/**
 * A player's strength against gods and demons: the attack from gear, and the fractions of each blow that ignore armour.
 */
export function godlyStrength(player: Player) {
  const { divine = 0, rends = 0 } = player.blowEffects
  return { attack: vereDiAttack(player), attackRate: divine / 100, cutRate: rends / 100 }
}
