import { places } from '../market'
import { rows } from '../rows'

export default rows(
  'BaitanCfg',
  { points: { npcId: 'NpcCfg' } },
  places.map(({ stall, npc, isTaken }) => ({ id: String(stall), npcId: npc, type: isTaken ? 1 : 0 })),
)
