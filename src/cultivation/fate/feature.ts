// Fate (逆天改命): ten palaces that the player raises. An attempt may fail.
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature } from '../../core/feature'
import { getYiJinFaSuiData } from '../destiny/queries'
import { growing, levelOf } from '../growth/growing'
import { fate } from './track'

export default feature({
  parts: [
    growing(fate, {
      dot: 'nitiangaiming',
      isHintOnly: true,
      branches: () => getYiJinFaSuiData().map((_, i) => i + 1),
      stepped: (before, pos) =>
        // 0 for a failed attempt, 1 for a success
        EventUtils.instance.emit(EventType.NTGM_LV_CHANGE, levelOf(fate, pos) === before ? 0 : 1),
    }),
  ],
})
