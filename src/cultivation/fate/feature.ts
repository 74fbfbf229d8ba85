// Fate (逆天改命): ten palaces that the player raises. An attempt may fail.
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { growing, levelOf } from '../growth/growing'
import { getYiJinFaSuiData } from './queries'
import { fate } from './track'

declare module '../../core/events' {
  interface Events {
    /** An attempt to raise a palace has ended. */
    NTGM_LV_CHANGE: [outcome: Outcome]
  }
}

enum Outcome {
  FAILURE = 0,
  SUCCESS = 1,
}

export default feature({
  parts: [
    growing(fate, {
      dot: 'nitiangaiming',
      isHintOnly: true,
      branches: () => getYiJinFaSuiData().map((_, i) => i + 1),
      stepped(levelBefore, palace) {
        const outcome = levelOf(fate, palace) === levelBefore ? Outcome.FAILURE : Outcome.SUCCESS
        EventUtils.instance.emit(EventType.NTGM_LV_CHANGE, outcome)
      },
    }),
  ],
})
