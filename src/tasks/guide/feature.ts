// Guides: arrows and pictures that show the player where to tap next, and reminders of offers.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { prefabs } from '../../engine/page/prefabs'
import { GuideManager } from './GuideManager'
import { forgetCalls, invitations } from './invitations'

export default feature({
  messages: { [ProtoId.S_174]: GuideManager.updateFuLiBossXieZhu },
  events: { [EventType.LINE_MENDING]: isMending => isMending && forgetCalls() },
  entered() {
    // the player may have logged out while this loaded
    prefabs.load('guide/GuideComp').then(() => GameAPI.selfData && GuideManager.init(), MyLog.error)
  },
  ended() {
    GuideManager.destroy()
    invitations.length = 0
  },
})
