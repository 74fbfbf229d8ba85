import { Action, Condition, type GuideRow, Trigger } from '../../src/tasks/guide/tables'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { canForge } from '../openings'
import { HIGHEST } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

const { opens } = systems.so_qianghua

/** The first steps in the workshop for divine gear, each by how many are done: what one makes there is appraised next. */
const workshop = ['godly_make', 'godly_appraise'].map(
  (step, done): GuideRow => ({
    id: step,
    minLv: systems.so_shenzhuang1.opens,
    maxLv: HIGHEST,
    trigger: [[Trigger.open_dlg, PANEL_ID.GodPanel]],
    checkGroup: [
      [
        [Condition.jd, `${done}`],
        [Condition.panelState, `${PANEL_ID.GodPanel}#1`],
        [Condition.isNew, step],
      ],
    ],
    doThing: [[Action.showArrow, step]],
  }),
)

export default rows('GuideCfg', [
  {
    id: 'strengthen',
    minLv: opens,
    maxLv: opens + 10,
    trigger: [[Trigger.open_dlg, 'DuanzaoPanelUI']],
    checkGroup: canForge,
    doThing: [[Action.showArrow, 'strengthen']],
  },
  ...workshop,
])
