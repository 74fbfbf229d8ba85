// The bubble that says that a player can raise his soul ring (魂环). It disappears after some seconds.
import { Side } from '../../src/tasks/guide/tables'
import { screen } from '../openings'
import { rows } from '../rows'

export default rows('GuideArrowCfg', [
  {
    id: 'hunhuanbubble',
    groupid: 'hunhuanbubble',
    arrowtype: 0,
    isLight: 1,
    node: [`${screen}/MainCenterTopUI/*/so_tequan`],
    dir: Side.BELOW,
    tirggerTime: 12,
    desc: '魂环可以升级了，来看看',
  },
])
