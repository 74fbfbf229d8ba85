// The buffs that the gems of divine gear (神装宝石) give.
import { BUFFTAG } from '../../src/config/enums'
import type { Row } from '../../src/config/tables'
import { buffStones } from '../forging/godly'
import { rows } from '../rows'
import { tags } from './BuffCfg'

export default rows(
  'BuffCfg',
  { references: { id: 'BuffWordsCfg' } },
  buffStones.map(
    ({ buff: { name: _, effect: __, color, ...state } }): Row<'BuffCfg'> => ({
      ...state,
      showToOther: 1,
      showlv: 2,
      pars: tags({ [BUFFTAG.COLOR]: color }),
    }),
  ),
)
