// How players revive on each map (复活).
import type { Row } from '../../src/config/tables'
import { rows } from '../rows'

/** The ways to revive on a map, with their times in ms. */
type Ways = Omit<Row<'ReliveCfg'>, 'id'>

/** In town, after 10 s at the latest. */
const inTown: Ways = { rules: [2], rulePars: [['0', '10000']], delayTime: 0 }
/** On the spot for a pearl, or at the entrance after 8 s at the latest. */
export const atEntrance: Ways = { rules: [0, 1], rulePars: [['0'], ['0', '8000']], delayTime: 0 }
/** On the spot for a pearl, at the camp after 15 s at the latest, or in town. */
export const atCamp: Ways = { rules: [0, 1, 2], rulePars: [['0'], ['0', '15000'], ['0', '0']], delayTime: 0 }
/** By the server, after some ms. */
export const byServer = (delayTime: number): Ways => ({ rules: [3], rulePars: [['0']], delayTime })

export default rows('ReliveCfg', { references: { id: 'MapCfg' } }, [
  { id: 'm1011', ...inTown },
  // like `atEntrance`, but both buttons can only be pressed after 3 s, and the player has 15 s to choose
  { id: 'm3011', rules: [0, 1], rulePars: [['3000'], ['3000', '15000']], delayTime: 0 },
  { id: 'm201', ...inTown },
])
