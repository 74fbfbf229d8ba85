// Where players find the dragon slayer (屠龙刀).
import { DRAGON_SLAYER } from '../character/wardrobe'
import { rows } from '../rows'
import { atBoss, groundsWhereBossDrops } from '../world/helps'

const { item, how } = DRAGON_SLAYER

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  {
    id: item,
    showId: item,
    minLv: 1,
    maxLv: 999,
    desc: `${how}。`,
    ...atBoss(groundsWhereBossDrops(item)[0]),
  },
])
