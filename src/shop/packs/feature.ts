// Skills in packs: the button goes when all are bought.
import { feature } from '../../core/feature'
import { areGone } from '../../hud/systems/offers'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { askPacks, isBought, packRows, SYSTEM } from './packs'

export default feature({
  offers: { [SYSTEM]: () => !areGone(packRows(), isBought) },
  events: {
    ACTIVE_LISTED() {
      if (SysOpenManager.instance.checkSysHasOpened(SYSTEM)) askPacks()
    },
  },
})
