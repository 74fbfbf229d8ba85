import { memberTitle } from '../character/titles'
import { DRAGON_SLAYER, FIRST_DRESS, fashions, titleItem, titles } from '../character/wardrobe'
import { rows } from '../rows'

// The first dress is put on by itself, so that one sees what the wardrobe is for.
export default rows('ItemUseCfg', { references: { id: 'ItemCfg' } }, [
  ...[...fashions, DRAGON_SLAYER].map(({ id, item }) => ({
    id: item,
    master: 3,
    ...(id === FIRST_DRESS && { autoUse: 5 }),
  })),
  ...[...titles, memberTitle].map(title => ({ id: titleItem(title), master: 3 })),
])
