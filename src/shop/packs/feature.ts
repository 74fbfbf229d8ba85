// Skills that are sold in packs: the button disappears when all were bought.
import { feature } from '../../core/feature'
import { areUsedUp } from '../../hud/systems/offers'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { isBought, packRows, requestPacks, SYSTEM } from './packs'

export default feature({
  offers: { [SYSTEM]: () => !areUsedUp(packRows(), isBought) },
  events: {
    ACTIVE_LISTED() {
      if (SysOpenManager.instance.checkSysHasOpened(SYSTEM)) requestPacks()
    },
  },
})
