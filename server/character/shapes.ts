// Whole shapes that one can take: those of the realms whose regalia one holds.
import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import { strengthen } from '../base/growth/character'
import { climb, given } from '../base/growth/climb'
import { Refusal } from '../base/Refusal'
import type { Role } from '../base/Role'
import { regaliaOf } from '../cultivation/authority'
import { feature } from '../feature'
import { tellAll } from '../world/attributes'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** Rows of `FashionTransfromCfg`: those that it can take, and the one that it has. */
    shapes?: number[]
    shape?: string
  }
}

const TAKE = 1
const worn = ({ role }: { role: Role }) => ({ usedSkinId: role.shape ?? '' })

export default feature({
  prepare: ({ role }) => ({ shapeList: role.shapes ?? [] }),
  record: worn,
  appearance: worn,
  *magics({ role }) {
    for (const id of role.shapes ?? []) yield* given(row('FashionTransfromCfg', id))
  },

  requests: {
    [ProtoId.C_751](player, { id }) {
      needSystem(player, 'so_shenquan')
      const { role } = player
      const shape = row('FashionTransfromCfg', id)
      if (!shape || shape.gender !== role.sex) throw new Refusal('e_param')
      if (role.shapes?.includes(id)) throw new Refusal('e_got')
      if (!regaliaOf(role, shape.realm).every(Boolean)) throw new Refusal('e_regalia')
      climb(player, shape, shape)
      role.shapes = [...(role.shapes ?? []), id]
      strengthen(player)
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
  tellAll(player, { [ATT.net_clothespresstransform_res]: row('FashionTransfromCfg', id)?.res ?? 0 })
}

/** Putting something on ends a shape, so that it can be seen. */
export function leaveShape(player: Player): void {
  if (!player.role.shape) return
  changeInto(player, '')
  player.send(ProtoId.S_752, { id: '' })
}
