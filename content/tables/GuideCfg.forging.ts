// The guides (新手引导) to strengthening (强化) and to the workshop for divine gear (神装).
import { Action, Condition, type GuideRow, Trigger } from '../../src/tasks/guide/tables'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { canForge } from '../openings'
import { HIGHEST_LEVEL } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

const { opens } = systems.so_qianghua

/** The two steps in the workshop for divine gear. The condition `jd` compares how many of them are done. */
const workshop = ['godly_make', 'godly_appraise'].map(
  (step, stepsDone): GuideRow => ({
    id: step,
    minLv: systems.so_shenzhuang1.opens,
    maxLv: HIGHEST_LEVEL,
    trigger: [[Trigger.open_dlg, PANEL_ID.GodPanel]],
    checkGroup: [
      [
        [Condition.jd, `${stepsDone}`],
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
