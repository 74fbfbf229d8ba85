import { feature } from '../../core/feature'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { fill } from '../../engine/needs'
import { msgManager } from '../../needs/msgManager'
import { FlyNumComp } from './FlyNumComp'
import { MsgManager } from './MsgManager'

export default feature({
  fills: [
    fill(msgManager, MsgManager),
    () => {
      PoolManager.define(PoolType.FlyNumComp, FlyNumComp.make)
    },
  ],
})
