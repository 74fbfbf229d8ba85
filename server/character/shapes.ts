// Shapes (化形), which replace the whole figure of a player. Each needs all regalia of a realm of divine authority.
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { updateStrength } from '../base/growth/character'
import { magicsOfRow, payForRow } from '../base/growth/climb'
import { Refusal } from '../base/Refusal'
import type { Role } from '../base/Role'
import { regaliaOf } from '../cultivation/authority'
import { feature } from '../feature'
import { tellAll } from '../world/attributes'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** The ids of the unlocked shapes, rows of `FashionTransfromCfg`. */
    shapes?: number[]
    /** The id of the current shape; empty for the player's own figure. */
    shape?: string
  }
}

/** The value of `what` in the request C_752 for taking a shape on. */
const TAKE = 1
const worn = ({ role }: { role: Role }) => ({ usedSkinId: role.shape ?? '' })

export default feature({
  prepare: ({ role }) => ({ shapeList: role.shapes ?? [] }),
  record: worn,
  appearance: worn,
  *magics({ role }) {
    for (const id of role.shapes ?? []) yield* magicsOfRow(findRow('FashionTransfromCfg', id))
  },

  requests: {
    [ProtoId.C_751](player, { id }) {
      needSystem(player, 'so_shenquan')
      const { role } = player
      const shape = findRow('FashionTransfromCfg', id)
      if (!shape || shape.gender !== role.sex) throw new Refusal('e_param')
      if (role.shapes?.includes(id)) throw new Refusal('e_got')
      if (!regaliaOf(role, shape.realm).every(Boolean)) throw new Refusal('e_regalia')
      payForRow(player, shape)
      role.shapes = [...(role.shapes ?? []), id]
      updateStrength(player)
      return { id }
    },
    [ProtoId.C_752](player, { id, what }) {
      const { role } = player
      if (!role.shapes?.includes(Number(id))) throw new Refusal('e_notget')
      changeInto(player, what === TAKE ? id : '')
      return { id: role.shape ?? '' }
    },
  },
})

function changeInto(player: Player, id: string): void {
  player.role.shape = id
  tellAll(player, { [ATT.net_clothespresstransform_res]: findRow('FashionTransfromCfg', id)?.res ?? 0 })
}

/** Ends the shape when the player puts something on, so that it becomes visible. */
export function leaveShape(player: Player): void {
  if (!player.role.shape) return
  changeInto(player, '')
  player.send(ProtoId.S_752, { id: '' })
}
