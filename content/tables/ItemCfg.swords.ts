import { ring, skillOf, swords } from '../activities/swords'
import { rows } from '../rows'
import { item } from './ItemCfg'

// Signs of a force that their owner has for good.
export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  [...swords, ring].map(({ item: id, name, icon, skill, desc }) =>
    item(id, name, icon, {
      quality: 6,
      stack: 1,
      canUse: 0,
      tipsskill: skillOf(id),
      desc: `${skill}：${desc}其力已归你身，此物留作信物。`,
    }),
  ),
)
