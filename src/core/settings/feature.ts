import { feature } from '../feature'
import { UserConfigManager } from './UserConfigManager'

export default feature({
  loggedIn: UserConfigManager.init,
  ended: UserConfigManager.destroy,
})
