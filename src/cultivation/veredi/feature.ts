// Gods and demons: the lands that one reaches, ascension, hidden weapons, the divine soul and divine power.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { canStep, growing, levelOf } from '../growth/growing'
import { ascension, divinePower, divineSoul, hiddenWeapon, land, landFor } from './tracks'

declare module '../../core/events' {
  interface Events {
    VEREDI_LEVEL_CHANGE: []
    /** To another tab of the open window. */
    SKIP_VEREDI_PANEL: [tab: number]
  }
}

/** What waits for a land or an ascension opens with it. */
const opens = () => SysOpenManager.instance.triggerBySpecial()
const rewardWaits = () => GameAPI.getPlayerValue(ATT.anqi_every_reward_status) === 1

export default feature({
  parts: [
    growing(land, {
      dot: 'veredi',
      stepped() {
        opens()
        EventUtils.instance.emit(EventType.VEREDI_LEVEL_CHANGE)
      },
    }),
    growing(ascension, { dot: 'feisheng', stepped: opens }),
    growing(hiddenWeapon, {
      dot: 'anqi',
      isDue: () => canStep(hiddenWeapon) || rewardWaits(),
      attributes: [ATT.anqi_every_reward_status],
    }),
    growing(divineSoul, {
      dot: 'shenhun',
      isDue: () => canStep(divineSoul) && levelOf(land) >= landFor(levelOf(divineSoul)),
      events: [EventType.VEREDI_LEVEL_CHANGE],
    }),
    growing(divinePower, { dot: 'shenLiLevel', stepped: opens }),
  ],
  messages: {
    [ProtoId.S_924]: ({ hasReward }) => GameAPI.setPlayerValue(ATT.anqi_every_reward_status, hasReward),
  },
})
