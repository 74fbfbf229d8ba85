import { rows } from '../rows'

export default rows('SysOpenCfg', [
  // the phone has a button of its own for it
  {
    id: 'so_beibao',
    name: '背包',
    openType: 0,
    openPars: [1],
    cmd: ['show', 'BagPanel'],
    key: 'B',
    aid: 2,
    rowId: 0,
    btnId: 'bag',
  },
])
