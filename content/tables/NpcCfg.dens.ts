// The guide to the bosses of Pangu (盘古首领).
import { usher } from '../bosses/dens'
import { rows } from '../rows'
import { keeper, npc } from './NpcCfg'

const [x, y] = usher.at

export default rows('NpcCfg', { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } }, [
  npc(usher.id, usher.name, keeper, x, y, 'f_talk', { title: '盘古' }),
])
