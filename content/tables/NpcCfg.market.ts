// The empty stalls of the market (摆摊).
import { rows } from '../rows'
import { places } from '../social/market'
import { npc } from './NpcCfg'
import { STALL } from './NpcFunCfg.market'

export default rows(
  'NpcCfg',
  { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } },
  places.map(({ npc: id, at: [x, y], figure }) =>
    npc(id, '空摊位', figure, x, y, STALL, { title: '摆摊', showNameOnMap: 0 }),
  ),
)
