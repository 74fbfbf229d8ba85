import { rows } from '../rows'
import { memberTitle } from '../titles'
import { FIRST_DRESS, fashions, titleItem, titles } from '../wardrobe'

// The first dress is put on by itself, so that one sees what the wardrobe is for.
export default rows('ItemUseCfg', { points: { id: 'ItemCfg' } }, [
  ...fashions.map(({ id, item }) => ({ id: item, master: 3, ...(id === FIRST_DRESS && { autoUse: 5 }) })),
  ...[...titles, memberTitle].map(title => ({ id: titleItem(title), master: 3 })),
])
