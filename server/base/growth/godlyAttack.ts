import { attackOf } from '../../../content/bosses/skyTower'
import { row } from '../../../content/tables'
import { ItemIndex } from '../../../src/items/things/ItemConst'
import type { Player } from '../../world/Player'

/** What the gear of gods and demons adds to a player's attack. */
export const vereDiAttack = ({ role }: Player): number =>
  (role.items ?? [])
    .filter(({ currentIndexX }) => currentIndexX === ItemIndex.vereDiEquip)
    .reduce(
      (sum, { id, currentIndexY }) => sum + attackOf(row('EquipCfg', id)?.itemLv ?? 1, currentIndexY),
      0,
    )

/** How strong one is against gods and demons: by what one wears, and by the parts of each blow that no armour stops. */
export function godlyStrength(player: Player) {
  const { divine = 0, rends = 0 } = player.gifts
  return { attack: vereDiAttack(player), attackRate: divine / 100, cutRate: rends / 100 }
}
