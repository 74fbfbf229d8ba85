// What the trader of the secret realm (太古秘境) says and offers.
import { broker } from '../bosses/secretRealms'
import { rows } from '../rows'
import { leave } from './NpcFunParCfg'

export default rows('NpcFunParCfg', { references: { npcid: 'NpcCfg' } }, [
  {
    id: broker.id,
    npcid: broker.id,
    fun1: '积分兑换荣誉',
    funpar1: ['rongyu'],
    fun2: '荣誉商城',
    funpar2: ['open', 'ShopPanel,2'],
    ...leave,
    desc: '太古魔头出世，谁出力多，谁功劳大。积分可在此兑换荣誉，不兑也无妨，秘境关闭时自会随信送上。',
  },
])
