import { Lang } from '../../config/Lang'
import { PiecesPage } from '../levels/PiecesPage'
import { ENCHANTED } from '../levels/RaisingPage'
import { type Track, tracks } from '../levels/tracks'

const STARS = 10
/** Empty, lit once, lit twice. */
const starSprteFrames = ['com_start0', 'com_start1', 'com_start4'] as const

/** The pictures of the ten stars at a level: after ten levels they begin anew, over those that are lit. */
export function starsOf(level: number): number[] {
  const lit = level ? level % STARS || STARS : 0
  const round = level > STARS ? 1 : 0
  return Array.from({ length: STARS }, (_, i) => round + (i < lit ? 1 : 0))
}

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
    for (const [i, picture] of starsOf(this.level).entries()) {
      const star = this.stars[i]
      if (star) star.frame = starSprteFrames[picture] ?? ''
    }
  }
}
