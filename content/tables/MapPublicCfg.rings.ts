// The conditions for entering the lands of the soul rings (魂境). Like the hunting grounds, each is open one level early.
import type { Row } from '../../src/config/tables'
import { ringLands } from '../cultivation/ringLands'
import { soulRings } from '../cultivation/soulRings'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  ringLands.map(({ map, from, ring }): Row<'MapPublicCfg'> => {
    const level = from - 1
    const name = soulRings[ring - 1]?.name ?? ''
    return {
      ...fromLevel(map, level),
      mapIntoRules: ['checkLv', 'checkHunHuan'],
      mapIntoRulesPars: [level, ring],
      text1: `${level}级且拥有${name}`,
      text2: `${level}级且拥有${name}开启`,
      aiconditionMagicList: ['checkLv', 'checkHunHuan'],
      aiconditionMagicPars: [level, ring],
      aitxt: `拥有${name}可挂机`,
    }
  }),
)
