// The stalls of the market (摆摊). Those of type 1 belong to characters of the game.
import { rows } from '../rows'
import { places } from '../social/market'

export default rows(
  'BaitanCfg',
  { references: { npcId: 'NpcCfg' } },
  places.map(({ stall, npc, isTaken }) => ({ id: String(stall), npcId: npc, type: isTaken ? 1 : 0 })),
)
