// The conditions for entering the hunting grounds. Each is open one level early, so that players can look at it.
import type { Row } from '../../src/config/tables'
import { grounds } from '../grounds'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  grounds.map(({ map, from }): Row<'MapPublicCfg'> => {
    const level = Math.max(1, from - 1)
    return {
      ...fromLevel(map, level),
      aiconditionMagicList: ['checkLv'],
      aiconditionMagicPars: [level],
      aitxt: `${level}级可挂机`,
    }
  }),
)
