import { rows } from '../rows'
import { fromLevel } from '../systems'

export default rows('SysOpenCfg', [
  // the phone has a button of its own for it
  {
    ...fromLevel('so_beibao'),
    name: '背包',
    cmd: ['show', 'BagPanel'],
    key: 'B',
    aid: 2,
    rowId: 0,
    btnId: 'bag',
  },
])
