import { Lang } from '../../config/Lang'
import { PiecesPage } from '../levels/PiecesPage'
import { ENCHANTED } from '../levels/RaisingPage'
import { type SlotTrack, tracks } from '../levels/tracks'
import { STARS, starsOf } from './stars'

/** The pictures of a star that isn't lit, lit once, and lit twice. */
const starFrames = ['com_start0', 'com_start1', 'com_start4'] as const

/** The page on which the slots of a container are enchanted (附魔). */
export default class FumoPage extends PiecesPage {
  protected track: SlotTrack = tracks.enchanting
  protected rules: readonly [string, string] = [Lang.lianhun_1, Lang.lianhun_2]
  protected override readonly effect = ENCHANTED

  readonly stars = Array.from({ length: STARS }, (_, i) =>
    this.sprite(`boxRight/panel_star/img_star_${i + 1}`),
  )

  show(track: SlotTrack, rules = this.rules): void {
    this.track = track
    this.rules = rules
    this.refresh()
  }

  protected override showStep(): void {
    super.showStep()
    const times = starsOf(this.level)
    for (const [i, star] of this.stars.entries()) star.frame = starFrames[times[i] ?? 0] ?? ''
  }
}
