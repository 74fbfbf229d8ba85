import { lentDress, lentPet } from '../character/lent'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  [lentDress, lentPet].map(({ item: id }) => ({ id, master: 3 })),
)
