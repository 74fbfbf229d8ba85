// The steps of the guides (新手引导) to strengthening and to the workshop for divine gear.
import { Side } from '../../src/tasks/guide/tables'
import { withHand } from '../openings'
import { rows } from '../rows'

/** The button of a page, while it has a red dot. */
const buttonWithDot = (page: string) => [`UILayer/MiddleLayer/GodPanelUI/subNode/${page}/btnDo/redpoint/..`]

export default rows('GuideArrowCfg', [
  {
    id: 'strengthen',
    ...withHand,
    desc: '点一下，兵器更锋利',
    dir: Side.LEFT,
    node: ['UILayer/MiddleLayer/DuanzaoPanelUI/subNode/QianghuaUI/boxRight/btnUp'],
  },
  {
    id: 'godly_make',
    ...withHand,
    desc: '材料齐了，打造第一件神装',
    dir: Side.RIGHT,
    node: buttonWithDot('GodEquipMakeViewUI'),
  },
  {
    id: 'godly_appraise',
    ...withHand,
    desc: '鉴定一下，看它有几颗星',
    dir: Side.RIGHT,
    node: buttonWithDot('GodEquipJdViewUI'),
  },
])
