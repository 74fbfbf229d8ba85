import { rows } from '../rows'
import { places } from '../social/market'

export default rows(
  'BaitanCfg',
  { points: { npcId: 'NpcCfg' } },
  places.map(({ stall, npc, isTaken }) => ({ id: String(stall), npcId: npc, type: isTaken ? 1 : 0 })),
)
