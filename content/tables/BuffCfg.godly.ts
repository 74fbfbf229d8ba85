// The buffs that the gems of divine gear (神装宝石) give.
import { BUFFTAG } from '../../src/config/enums'
import { buffStones } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  buffStones.map(({ buff: { name: _, effect: __, color, ...state } }) => ({
    ...state,
    showToOther: 1 as const,
    showlv: 2,
    pars: Array.from({ length: BUFFTAG.MAX }, (_, tag) => (tag === BUFFTAG.COLOR ? color : 0)),
  })),
)
