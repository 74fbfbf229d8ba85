// The plates above the figures on the map: names, life bars and titles. Their nodes are reused.
import { feature } from '../../core/feature'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { HeadItem } from './HeadItem'
import { HeadMonster } from './HeadMonster'
import { HeadNpc } from './HeadNpc'
import { HeadPlayer } from './HeadPlayer'

export default feature({
  fills: [
    () => {
      PoolManager.define(PoolType.HeadPlayer, HeadPlayer.make)
      PoolManager.define(PoolType.HeadMonster, HeadMonster.make)
      PoolManager.define(PoolType.HeadNpc, HeadNpc.make)
      PoolManager.define(PoolType.HeadItem, HeadItem.make)
    },
  ],
})
