// Where players find the token for the mountain of the holy beasts (圣兽令).
import { TOKEN } from '../bosses/dens'
import { rows } from '../rows'
import { atMonsters } from '../world/helps'

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [
  { id: TOKEN, showId: TOKEN, minLv: 1, maxLv: 999, ...atMonsters(TOKEN) },
])
