// The bubble that says that a player can claim a red packet twice (双倍回收). It disappears after some seconds.
import { Side } from '../../src/tasks/guide/tables'
import { screen } from '../openings'
import { rows } from '../rows'

export default rows('GuideArrowCfg', [
  {
    id: 'redbagdoublebubble',
    groupid: 'redbagdoublebubble',
    arrowtype: 0,
    isLight: 1,
    node: [`${screen}/MainCenterTopUI/*/so_hongbaohuishou1`],
    dir: Side.BELOW,
    tirggerTime: 12,
    desc: '红包能再领一次，还剩{0}',
  },
])
