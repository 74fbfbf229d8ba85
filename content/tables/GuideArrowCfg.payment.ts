import { Side } from '../../src/tasks/guide/tables'
import { screen } from '../openings'
import { rows } from '../rows'

// It points for a moment: a picture that stayed would cover the buttons below.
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
