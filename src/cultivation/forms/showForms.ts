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
  /** The text of the button before the first step. */
  first: string
  /** Shown in place of a form before the first step. */
  asleep: string
  color: string
}

/** Makes a page show the current form and the next level of a track. */
export function showForms<T extends FormTable>({ emblem, box }: Page, track: Track<T>, words: Words): void {
  const { name, first, asleep, color } = words
  const formAt = (level: number) => DataManager.getData(track.table, level)
  box.follow({
    track: track as Track,
    request: level => ({ lv: level + 1 }),
    words: level => ({
      name,
      level: level ? `${level}${LEVLE_FORMAT.JI}` : '',
      step: level ? '升级' : first,
    }),
    isNewTier: level => formAt(level)?.name !== formAt(level - 1)?.name,
    afterDraw: (level, { next }) => {
      const form = formAt(level)
      const nextName = next && formAt(level + 1)?.name
      emblem.show({
        name: level && form ? form.name : asleep,
        ...(form && { icon: form.icon }),
        color: level ? color : '#6d7a78',
        words: form?.words ?? '',
        note: level && nextName && nextName !== form?.name ? `下一级化为${nextName}` : '',
      })
    },
  })
}
