// Skills in packs: whoever has bought them all sees no button for them any more.
import { feature } from '../../core/feature'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { askPacks, SYSTEM } from './packs'

export default feature({
  events: {
    ACTIVE_LISTED() {
      if (SysOpenManager.instance.checkSysHasOpened(SYSTEM)) askPacks()
    },
  },
})
