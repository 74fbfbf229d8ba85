// One's fate, changed against the will of heaven: a try may fail.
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
        EventUtils.instance.emit(EventType.NTGM_LV_CHANGE, levelOf(fate, pos) === before ? 0 : 1),
    }),
  ],
})
