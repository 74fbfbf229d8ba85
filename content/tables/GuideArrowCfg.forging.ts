import { Side } from '../../src/tasks/guide/tables'
import { hand } from '../openings'
import { rows } from '../rows'

export default rows('GuideArrowCfg', [
  {
    id: 'strengthen',
    ...hand,
    desc: '点一下，兵器更锋利',
    dir: Side.LEFT,
    node: ['UILayer/MiddleLayer/DuanzaoPanelUI/subNode/QianghuaUI/boxRight/btnUp'],
  },
])
