import { Lang } from '../../config/Lang'
import { PiecesPage } from '../levels/PiecesPage'
import { ENCHANTED } from '../levels/RaisingPage'
import { type Track, tracks } from '../levels/tracks'
import { STARS, starsOf } from './stars'

/** Empty, lit once, lit twice. */
const starSprteFrames = ['com_start0', 'com_start1', 'com_start4'] as const

/** Enchants what is worn in one container. */
export default class FumoPage extends PiecesPage {
  protected track: Track = tracks.enchanting
  protected readonly rules = [Lang.lianhun_1, Lang.lianhun_2] as const
  protected override readonly effect = ENCHANTED

  readonly btnRed = this.child('boxRight/btnUp/btnRed')
  readonly stars = Array.from({ length: STARS }, (_, i) =>
    this.sprite(`boxRight/panel_star/img_star_${i + 1}`),
  )

  show(track: Track): void {
    this.track = track
    this.refresh()
  }

  protected override showSlots(): void {
    super.showSlots()
    this.btnRed.active = this.isDue(this.selectIndex)
  }
  protected override showStep(): void {
    super.showStep()
    const times = starsOf(this.level)
    for (const [i, star] of this.stars.entries()) star.frame = starSprteFrames[times[i] ?? 0] ?? ''
  }
}
