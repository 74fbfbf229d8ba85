import { BUFFTAG } from '../../src/config/enums'
import { stirring } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  stirring.map(({ state: { name: _, does: __, color, ...state } }) => ({
    ...state,
    showToOther: 1 as const,
    showlv: 2,
    pars: Array.from({ length: BUFFTAG.MAX }, (_, tag) => (tag === BUFFTAG.COLOR ? color : 0)),
  })),
)
