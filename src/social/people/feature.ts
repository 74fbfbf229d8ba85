// Friends, team and guild know people by the names that they have now.
import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { familyManager } from '../../needs/familyManager'
import { socialManager } from '../../needs/socialManager'

export default feature({
  attributes: {
    all: {
      [ATT.net_name]: ({ id, newValue }) => socialManager.updateTeamPlayerName(id, String(newValue)),
      [ATT.net_guild_name]: ({ id, newValue }) =>
        socialManager.updateTeamPlayerGuildName(id, String(newValue)),
    },
    own: {
      [ATT.familyStoreScore]: ({ newValue }) => familyManager.setStoreScore(Number(newValue)),
    },
    others: {
      [ATT.net_name]: ({ id, newValue }) => socialManager.updateFriendName(id, String(newValue)),
      [ATT.net_guild_name]: ({ id, newValue }) => socialManager.updateFriendGuildName(id, String(newValue)),
    },
  },
})
