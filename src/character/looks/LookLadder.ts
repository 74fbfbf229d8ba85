import '../../cultivation/growth/looks.css'
import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import type { Events } from '../../core/events'
import GrowthBox, { type Growth, STEP_FLASH, TIER_FLASH } from '../../cultivation/growth/GrowthBox'
import LookStage from '../../cultivation/growth/LookStage'
import type { Gains } from '../../cultivation/growth/Track'
import { UIBase } from '../../ui/panels/UIBase'
import type { Look } from '../../world/figures/RoleModelComp'

const { JIE, XING } = LEVLE_FORMAT

/** A star of wings, fabao, halo or footprints: its attributes, and the price of the next star. */
export interface Rung {
  tier: number
  /** The number of all stars so far. Ten make a tier. */
  star: number
  name: string
  gives: Gains
  costs: Growth['costs']
}
/** The player's progress on the ladder. */
export interface Standing {
  /** False before the first step, which unlocks the first tier. */
  isAwake: boolean
  now: Rung | undefined
  /** The next star; undefined at the highest, or if it opens only on a later day of the server. */
  next: Rung | undefined
}
export interface TierLook {
  name: string
  look: Look
  /** The id of an effect at the feet. */
  ground?: number
  /** The id of the footprint effect that a running player leaves behind. */
  prints?: number
}

/**
 * The level in the picture font. After the tenth star it already shows the next tier, with 0 stars, except at the
 * highest.
 */
const levelText = ({ tier, star }: Rung, isTop: boolean): string => {
  if (isTop) return `${tier}${JIE}10${XING}`
  const lit = star % 10
  return `${star > 0 && lit === 0 ? tier + 1 : tier}${JIE}${lit}${XING}`
}

/**
 * A page that raises something worn by stars and tiers. Each tier has its own look, which the player can preview and
 * wear.
 */
export abstract class LookLadder extends UIBase {
  protected abstract readonly events: Readonly<Record<'step' | 'look', keyof Events>>
  protected abstract standing(): Standing
  /** The looks of all tiers, from the first on. */
  protected abstract looks(): readonly TierLook[]
  protected abstract isWorn(tier: number): boolean
  protected abstract askStep(now: Rung, next: Rung): void
  /** Sends the request to wear the look of a tier, or to take it off if it is worn and that is possible. */
  protected abstract askWear(tier: number): void

  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)
  shownTier = 1
  #standing: Standing = { isAwake: false, now: undefined, next: undefined }

  override onLoad(): void {
    super.onLoad()
    this.stage.onTurn = by => this.preview(this.shownTier + by)
    this.stage.onWear = () => this.askWear(this.shownTier)
    this.box.onStep = () => {
      const { now, next } = this.#standing
      if (now && next) this.askStep(now, next)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(this.events.step, () => this.#onStep())
    events.addEvent(this.events.look, () => this.preview(this.shownTier))
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }

  override refresh(): void {
    super.refresh()
    this.preview(Math.max(1, this.#standing.now?.tier ?? 1))
  }

  override draw(): void {
    this.#standing = this.standing()
    const { isAwake, now, next } = this.#standing
    if (!now) return
    this.box.show({
      name: now.name,
      level: levelText(now, !next),
      stars: now.star % 10,
      now: now.gives,
      next: next?.gives,
      costs: now.costs,
      step: isAwake ? '升级' : '激活',
    })
  }

  /** Shows the look of a tier. The player can see one tier more than he has. */
  protected preview(tier: number): void {
    const { isAwake, now } = this.#standing
    const looks = this.looks()
    const look = looks[tier - 1]
    if (!now || !look) return
    this.shownTier = tier
    const isReached = isAwake && tier <= now.tier
    this.stage.show({
      ...look,
      hasLeft: tier > 1,
      hasRight: tier < looks.length && tier <= now.tier,
      isWorn: isReached ? this.isWorn(tier) : undefined,
      hint: isReached ? '' : `${tier}阶可得`,
    })
  }

  #onStep(): void {
    this.refresh()
    const star = this.#standing.now?.star ?? 0
    // each tier begins with a first star: 11, 21 ..
    this.box.flash(star > 10 && star % 10 === 1 ? TIER_FLASH : STEP_FLASH)
  }
}
