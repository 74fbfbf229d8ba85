// The bubble about the gift for the first recharge (首充). It disappears after some seconds, since it covers buttons.
import { Side } from '../../src/tasks/guide/tables'
import { screen } from '../openings'
import { rows } from '../rows'

export default rows('GuideArrowCfg', [
  {
    id: 'firstrechargebubble',
    groupid: 'firstrechargebubble',
    arrowtype: 0,
    isLight: 1,
    node: [`${screen}/MainCenterTopUI/*/so_firstrecharge_new`],
    dir: Side.BELOW,
    tirggerTime: 12,
    desc: '首充任意金额，三天有礼',
  },
])
