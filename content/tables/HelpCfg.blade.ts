// Where players find the dragon slayer (屠龙刀).
import { DRAGON_SLAYER } from '../character/wardrobe'
import { rows } from '../rows'
import { atBoss, groundsWhereBossDrops } from '../world/helps'
import { help } from './HelpCfg'

const { item, how } = DRAGON_SLAYER

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  help(item, { desc: `${how}。`, ...atBoss(groundsWhereBossDrops(item)[0]) }),
])
