// The titles for winners of the wars (霸业大厅). Players keep them for a week at most.
import type { Row } from '../../src/config/tables'
import { pictureOf, type WarTitle, warTitles } from '../character/titles'
import { character, scaleStrength, toAttributes } from '../progression'
import { rows } from '../rows'
import { TITLE_HEIGHT } from './TitleCfg'

/** The strength of each title, as a share of a character's strength at a level. */
const worth: Record<WarTitle, readonly [level: number, part: number]> = {
  sbk001: [110, 0.06],
  sbk002: [110, 0.035],
  vip001: [150, 0.06],
  jjsy01: [120, 0.04],
  jjsy02: [120, 0.03],
  jjsy03: [120, 0.03],
  dqz001: [130, 0.045],
  dqz002: [130, 0.025],
}
/** How players get each title. */
const ways: Record<WarTitle, string> = {
  sbk001: '沙城决战获胜行会的会长',
  sbk002: '由沙城霸主任命',
  vip001: '跨服攻沙获胜行会的会长',
  jjsy01: '竞技盛宴结束时在顶层持有',
  jjsy02: '竞技盛宴结束时在顶层持有',
  jjsy03: '竞技盛宴结束时在顶层持有',
  dqz001: '跨服夺旗战第一行会的会长',
  dqz002: '跨服夺旗战第一行会的成员',
}

export default rows(
  'TitleCfg',
  (Object.keys(warTitles) as WarTitle[]).map((id, i): Row<'TitleCfg'> => {
    const [level, part] = worth[id]
    const [magic, magicPars] = toAttributes(scaleStrength(part, character(level)))
    return {
      id,
      name: warTitles[id].name,
      magic,
      magicPars,
      titleType: 1,
      sortIndex: 100 + i,
      resId: pictureOf(warTitles[id].id),
      th: TITLE_HEIGHT,
      desc: `${ways[id]}。一周之内有效。`,
      way: ways[id],
    }
  }),
)
