import { den } from '../guildHunts'
import { rows } from '../rows'
import { fromLevel } from './MapPublicCfg'

const { text1, text2, ...level } = fromLevel(den.map, den.opens)

export default rows('MapPublicCfg', { points: { id: 'MapCfg' } }, [
  { ...level, text1: `${text1}，并加入行会`, text2: `${text2}，需加入行会` },
])
