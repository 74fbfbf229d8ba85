// The world boss (世界首领): passes its messages to the windows that show them.
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'

declare module '../../core/events' {
  interface Events {
    WORLD_BOSS_INFO_CHANGE: [state: Message<'WorldBossPanelResponse'>]
    WORLD_BOSS_RANK_INFO: [rewards: Message<'WorldBossRankRewardPanel'>]
  }
}

export default feature({
  messages: {
    [ProtoId.S_169]: state => EventUtils.instance.emit(EventType.WORLD_BOSS_INFO_CHANGE, state),
    [ProtoId.S_171]: rewards => EventUtils.instance.emit(EventType.WORLD_BOSS_RANK_INFO, rewards),
  },
})
