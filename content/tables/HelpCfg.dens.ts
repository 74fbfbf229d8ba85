import { TOKEN } from '../dens'
import { toFinds } from '../helps'
import { rows } from '../rows'

export default rows('HelpCfg', { points: { showId: 'ItemCfg' } }, [
  { id: TOKEN, showId: TOKEN, minLv: 1, maxLv: 999, ...toFinds(TOKEN) },
])
