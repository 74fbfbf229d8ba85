import { row } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { isNear } from './travel'

/** The client counts as arrived within ten cells of a townsperson. */
const REACH = 10

export default feature({
  requests: {
    /** What a townsperson offers: rows of `NpcFunCfg`. */
    [ProtoId.C_25](player, { strValue: id }) {
      const npc = row('NpcCfg', id)
      if (npc?.mapId !== player.place.map || !isNear(player, npc.initX, npc.initY, REACH))
        throw new Refusal('e_far')
      const offers: string[] = [npc.npcFun ?? []].flat()
      return { id, list: offers.filter(Boolean).map(strValue => ({ strValue })) }
    },
  },
})
