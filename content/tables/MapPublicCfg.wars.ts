// The conditions for entering the maps of the wars (霸业大厅).
import { wars } from '../pvp/wars'
import { rows } from '../rows'
import { systems } from '../systems'
import { fromLevel } from './MapPublicCfg'

export default rows(
  'MapPublicCfg',
  { references: { id: 'MapCfg' } },
  wars.map(({ map, system, needsGuild }) => {
    const row = fromLevel(map, systems[system].opens)
    return needsGuild ? { ...row, text1: `${row.text1}，并加入行会`, text2: `${row.text2}，需加入行会` } : row
  }),
)
