import { rows } from '../rows'
import { flags, flagWar, idol, sixPaths } from '../wars'
import { thing } from './CollectCfg'

const FLAG = 99201
const [WHITE, RED, STATUE] = [604105, 604106, 604107]

export default rows('CollectCfg', { points: { mapId: 'MapCfg' } }, [
  // nobody collects them: who stands in their circle long enough has them
  ...flags.map(({ id, name, at }) => ({
    ...thing(flagWar.map, id, name, WHITE, 0, []),
    subType: FLAG,
    resId2: RED,
    mapPoints: [[...at] as [number, number]],
  })),
  { ...thing(sixPaths.map, idol.id, idol.name, STATUE, 3_000, []), mapPoints: [[...idol.at]] },
])
