// The conditions for entering the dens.
import { palaces, panguLands, peaks, TOKEN, TOKEN_COUNT, thrones } from '../bosses/dens'
import { rows } from '../rows'
import { fromLevel, withTicket } from './MapPublicCfg'

export default rows('MapPublicCfg', { references: { id: 'MapCfg' } }, [
  ...[...palaces, ...panguLands].map(({ map, level }) => fromLevel(map, level)),
  ...thrones.map(({ map, level, ticket: { land, name } }) => withTicket(land, name, fromLevel(map, level))),
  // on the mountain (圣兽山), only the lowest map takes tokens
  ...peaks.map(({ map, level }, i) => ({
    ...fromLevel(map, level),
    ...(i === 0 && { intoCostMagicAttr: ['item'], intoCostMagicAttrPars: [`${TOKEN},${TOKEN_COUNT}`] }),
  })),
])
