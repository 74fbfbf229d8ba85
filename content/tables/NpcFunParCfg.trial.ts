// What the envoys of the trial tower (天关) say and offer.
import { rows } from '../rows'
import { leave } from './NpcFunParCfg'

const climb = { fun1: '勇闯天关', funpar1: ['open', 'TianGuanPanel'], ...leave }

export default rows('NpcFunParCfg', { references: { npcid: 'NpcCfg' } }, [
  {
    id: 'trial1',
    npcid: 'm1011051',
    ...climb,
    desc: '天关一十八层，守将皆是江湖旧识的幻影。你强，他们便强；你若不怕，宝藏自取。',
  },
  {
    id: 'trial2',
    npcid: '1001005',
    ...climb,
    desc: '登顶的人不少，肯从第一层再来一遍的，才是真豪杰。门票可带足了？',
  },
])
