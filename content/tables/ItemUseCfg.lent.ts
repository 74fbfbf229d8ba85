// Quick use (快捷使用) of borrowed clothes and the borrowed pet.
import { EVERY_JOB } from '../../src/config/enums'
import { lentDress, lentPet } from '../character/lent'
import { rows } from '../rows'

export default rows(
  'ItemUseCfg',
  { references: { id: 'ItemCfg' } },
  [lentDress, lentPet].map(({ item: id }) => ({ id, master: EVERY_JOB })),
)
