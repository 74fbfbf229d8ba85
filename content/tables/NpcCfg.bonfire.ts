// The bonfire in the desert (大漠篝火), to which players can talk.
import { bonfire, hearth } from '../pvp/bonfire'
import { rows } from '../rows'
import { npc } from './NpcCfg'

const FIRE = 604104
const [x, y] = hearth.at

export default rows('NpcCfg', { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } }, [
  npc(hearth.npc, '篝火', FIRE, x, y, 'f_bonfire', { mapId: bonfire.map }),
])
