import { GuideManager } from '../../tasks/guide/GuideManager'
import { UIBase } from '../../ui/panels/UIBase'
import type { ListComp } from '../../ui/widgets/ListComp'
import type { VipRow } from '../../world/tables'
import { askGifts, nextGift } from './gifts'
import type { Track } from './rights'

/** Levels before the chosen one that stay in sight. */
const BEFORE = 3

/** A page of a membership that lists its levels. It opens at the next gift, or at the level that a link names. */
export abstract class LevelsPage extends UIBase {
  abstract readonly leftList: ListComp<VipRow>
  protected abstract readonly track: Track.VIP | Track.SOUL_RING
  /** The hint that leads here. */
  protected abstract readonly guide: string

  /** Fills the list, and shows what doesn't belong to one level. */
  protected abstract drawLevels(): void

  override refresh(entry?: number | string): void {
    GuideManager.removeGuide(this.guide)
    this.#ask(() => {
      this.leftList.choose(Number(entry) || nextGift(this.track))
      this.leftList.scrollTo(Math.max(0, this.leftList.selectedId - BEFORE))
    })
  }
  override draw(): void {
    this.#ask(() => this.leftList.keep(nextGift(this.track)))
  }
  #ask(choose: () => void): void {
    askGifts(this.track, () => {
      if (!this.isValid) return
      this.drawLevels()
      choose()
    })
  }
}
