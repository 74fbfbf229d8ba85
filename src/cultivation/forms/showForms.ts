import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import type Emblem from '../growth/Emblem'
import type GrowthBox from '../growth/GrowthBox'
import type { Track } from '../growth/Track'
import type { FormTable } from './tracks'

interface Page {
  readonly emblem: Emblem
  readonly box: GrowthBox
}
interface Words {
  name: string
  /** What the first step is called, and what stands there before it. */
  first: string
  asleep: string
  color: string
}

/** A page shows the form that something has, and the way to its next level. */
export function showForms<T extends FormTable>({ emblem, box }: Page, track: Track<T>, words: Words): void {
  const { name, first, asleep, color } = words
  const formAt = (level: number) => DataManager.getData(track.table, level)
  box.follow({
    track: track as Track,
    wish: level => ({ lv: level + 1 }),
    words: level => ({
      name,
      level: level ? `${level}${LEVLE_FORMAT.JI}` : '',
      step: level ? '升级' : first,
    }),
    isNewTier: level => formAt(level)?.name !== formAt(level - 1)?.name,
    drawn: (level, { next }) => {
      const form = formAt(level)
      const following = next && formAt(level + 1)?.name
      emblem.show({
        name: level && form ? form.name : asleep,
        ...(form && { icon: form.icon }),
        color: level ? color : '#6d7a78',
        words: form?.words ?? '',
        more: level && following && following !== form?.name ? `下一级化为${following}` : '',
      })
    },
  })
}
