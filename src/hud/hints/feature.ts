// Hints about what the player can improve now, as a list.
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { tishengManager } from '../../needs/tishengManager'
import { TishengManager } from './TishengManager'

export default feature({
  fills: [
    fill(tishengManager, {
      hints: () => [...TishengManager.instance.tishengMap.keys()],
      showTisheng: (id, show) => TishengManager.showTisheng(id, show),
    }),
  ],
  loggedIn: () => TishengManager.instance.init(),
})
