import { lentDress, lentPet } from '../character/lent'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { points: { id: 'ItemCfg' } },
  [lentDress, lentPet].map(({ item: id }) => ({ id, master: 3 })),
)
