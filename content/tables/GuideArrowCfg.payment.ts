import { Side } from '../../src/tasks/guide/tables'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { screen } from '../openings'
import { rows } from '../rows'

// A picture below the button, which opens the same window.
export default rows('GuideArrowCfg', [
  {
    ...{ id: 'firstrechargebubble', groupid: 'firstrechargebubble', arrowtype: 1, dir: Side.BELOW },
    ...{ node: [`${screen}/MainCenterTopUI/*/so_firstrecharge_new`], effect: 'firstrecharge' },
    ...{ txtoffset: [0, -34], cmd: ['show', PANEL_ID.FirstrechargePanel] },
  },
])
