import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { checkRecycleEquip } from './automatic'

export default feature({
  attributes: {
    own: {
      // saves the setting that the server turned on with the right, so that it is still on after the next login
      [ATT.autoRecycleSetting]() {
        UserConfigManager.saveGuajiSettings2Svr()
        checkRecycleEquip()
      },
    },
  },
})
