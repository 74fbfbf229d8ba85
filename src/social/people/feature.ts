// Updates players in the lists of friends and the team when their names or guilds change.
import { ATT } from '../../config/ATT'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { socialManager } from '../../needs/socialManager'
import SocialManager from './SocialManager'

export default feature({
  fills: [
    fill(socialManager, {
      teamList: () => SocialManager.teamList,
      updateFriendName: SocialManager.updateFriendName,
      updateTeamPlayerName: SocialManager.updateTeamPlayerName,
      updateFriendGuildName: SocialManager.updateFriendGuildName,
      updateTeamPlayerGuildName: SocialManager.updateTeamPlayerGuildName,
    }),
  ],
  attributes: {
    all: {
      [ATT.net_name]: ({ id, newValue }) => SocialManager.updateTeamPlayerName(id, String(newValue)),
      [ATT.net_guild_name]: ({ id, newValue }) =>
        SocialManager.updateTeamPlayerGuildName(id, String(newValue)),
    },
    others: {
      [ATT.net_name]: ({ id, newValue }) => SocialManager.updateFriendName(id, String(newValue)),
      [ATT.net_guild_name]: ({ id, newValue }) => SocialManager.updateFriendGuildName(id, String(newValue)),
    },
  },
})
