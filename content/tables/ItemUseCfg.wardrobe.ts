import { rows } from '../rows'
import { FIRST_DRESS, fashions } from '../wardrobe'

// The first dress is put on by itself, so that one sees what the wardrobe is for.
export default rows(
  'ItemUseCfg',
  { points: { id: 'ItemCfg' } },
  fashions.filter(({ id }) => id === FIRST_DRESS).map(({ item: id }) => ({ id, master: 3, autoUse: 5 })),
)
