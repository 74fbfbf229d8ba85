import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { MyLog } from '../../core/MyLog'
import { TimeManager } from '../../core/TimeManager'
import { fill } from '../../engine/needs'
import { prefabs } from '../../engine/page/prefabs'
import { popManager } from '../../needs/popManager'
import { PANEL_ID } from '../panels/PANEL_ID'
import { prefabUrls, resultPanels } from '../panels/registry'
import { PopManager } from './PopManager'

export default feature({
  fills: [
    fill(popManager, {
      openPop: PopManager.openPop,
      offerReload: PopManager.offerReload,
      tell: PopManager.tell,
    }),
  ],
  events: {
    // delayed until everything of the previous map has been removed
    [EventType.MAP_ENTER]: () => void TimeManager.doOnce(PopManager.dropOldQuestions, 0),
    [EventType.OPEN_UI]: panelId => resultPanels.has(panelId) && PopManager.dropFightQuestions(),
  },
  entered() {
    PopManager.resetNoTip()
    // loaded now, because it has to report a lost connection when nothing can be loaded any more
    prefabs.load(prefabUrls[PANEL_ID.CommonPop] ?? '').catch(error => MyLog.error(error))
  },
})
