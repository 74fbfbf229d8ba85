import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { checkRecycleEquip } from './automatic'

export default feature({
  attributes: {
    own: {
      // the setting that came with the right must outlast this login
      [ATT.autoRecycleSetting]() {
        UserConfigManager.saveGuajiSettings2Svr()
        checkRecycleEquip()
      },
    },
  },
})
