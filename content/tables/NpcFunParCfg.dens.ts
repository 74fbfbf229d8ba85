// What the guide to the bosses of Pangu (盘古首领) says and offers.
import { usher } from '../bosses/dens'
import { rows } from '../rows'
import { leave } from './NpcFunParCfg'

export default rows('NpcFunParCfg', { references: { npcid: 'NpcCfg' } }, [
  {
    id: usher.id,
    npcid: usher.id,
    fun1: '盘古首领',
    funpar1: ['open', 'PanGuBossPanel'],
    ...leave,
    desc: '天地未分之时，便有首领守着开天台、葬龙渊与天帝陵。他们不认哪一方的豪杰，只认谁的兵刃更沉。',
  },
])
