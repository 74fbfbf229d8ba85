// Gods and demons (神魔): lands, ascension (飞升), hidden weapons (暗器), divine soul (神魂) and divine power (神力).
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
    /** The player has reached another land. */
    VEREDI_LEVEL_CHANGE: []
    /** Opens another tab of the window. */
    SKIP_VEREDI_PANEL: [tab: number]
  }
}

/** Opens the systems that need a certain land or ascension. */
const openSystems = () => SysOpenManager.instance.triggerBySpecial()
const isRewardDue = () => GameAPI.getPlayerValue(ATT.anqi_every_reward_status) === 1

export default feature({
  parts: [
    growing(land, {
      dot: 'veredi',
      stepped() {
        openSystems()
        EventUtils.instance.emit(EventType.VEREDI_LEVEL_CHANGE)
      },
    }),
    growing(ascension, { dot: 'feisheng', stepped: openSystems }),
    growing(hiddenWeapon, {
      dot: 'anqi',
      isDue: () => canStep(hiddenWeapon) || isRewardDue(),
      attributes: [ATT.anqi_every_reward_status],
    }),
    growing(divineSoul, {
      dot: 'shenhun',
      isDue: () => canStep(divineSoul) && levelOf(land) >= landFor(levelOf(divineSoul)),
      events: [EventType.VEREDI_LEVEL_CHANGE],
    }),
    // no system opens by divine power at present
    growing(divinePower, { dot: 'shenLiLevel', stepped: openSystems }),
  ],
  messages: {
    [ProtoId.S_924]: ({ hasReward }) => GameAPI.setPlayerValue(ATT.anqi_every_reward_status, hasReward),
  },
})
