// Quick use (快捷使用) of clothes, weapons and titles. The first dress is put on automatically, to show what they are for.
import { EVERY_JOB } from '../../src/config/enums'
import { memberTitle } from '../character/titles'
import { DRAGON_SLAYER, FIRST_DRESS, fashions, titleItem, titles } from '../character/wardrobe'
import { rows } from '../rows'

export default rows('ItemUseCfg', { references: { id: 'ItemCfg' } }, [
  ...[...fashions, DRAGON_SLAYER].map(({ id, item }) => ({
    id: item,
    master: EVERY_JOB,
    ...(id === FIRST_DRESS && { autoUse: 5 }),
  })),
  ...[...titles, memberTitle].map(title => ({ id: titleItem(title), master: EVERY_JOB })),
])
