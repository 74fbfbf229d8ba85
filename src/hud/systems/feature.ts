// Which features of the game are open.
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { sysOpenManager } from '../../needs/sysOpenManager'
import { SysOpenManager } from './SysOpenManager'

export default feature({
  fills: [fill(sysOpenManager, () => SysOpenManager.instance)],
  loggedIn: () => SysOpenManager.instance.init(),
  newDay: () => SysOpenManager.instance.triggerByOpenDay(),
  ended: () => SysOpenManager.destroyInstace(),
})
