// Where players find the token for the mountain of the holy beasts (圣兽令).
import { TOKEN } from '../bosses/dens'
import { rows } from '../rows'
import { atMonsters } from '../world/helps'
import { help } from './HelpCfg'

export default rows('HelpCfg', { references: { showId: 'ItemCfg' } }, [help(TOKEN, atMonsters(TOKEN))])
