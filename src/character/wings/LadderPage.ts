import '../../cultivation/growth/looks.css'
import { LEVLE_FORMAT, type upgradeCardType } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import GrowthBox, { STEP_FLASH, TIER_FLASH } from '../../cultivation/growth/GrowthBox'
import LookStage from '../../cultivation/growth/LookStage'
import { UIBase } from '../../ui/panels/UIBase'
import type { Look } from '../../world/figures/RoleModelComp'
import { LookKind, type Track } from './tracks'
import { offerUpgradeCard } from './upgradeCard'
import { type Position, WingAndFaBaoManager } from './WingAndFaBaoManager'

const { JIE, XING } = LEVLE_FORMAT

/** Ten stars make a tier; with the tenth the next one is written, though its first star is still to come. */
export const tierAndStars = (level: number, star: number): string => {
  const lit = star % 10
  return `${star > 0 && lit === 0 ? level + 1 : level}${JIE}${lit}${XING}`
}
/** A full row only at the top, where there is no next one to fill. */
export const fullTier = (level: number): string => `${level}${JIE}10${XING}`

/** The stars and tiers of wings or fabao, and the looks that come with the tiers. */
export abstract class LadderPage extends UIBase {
  protected abstract readonly track: Track
  protected abstract readonly card: upgradeCardType
  /** Asks for the next star, which is of that tier. */
  protected abstract askStep(tier: number): void
  protected abstract askLook(tier: number): void
  /** A tier's look on the player's figure. */
  protected abstract lookOf(res: number): Look

  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)
  shownTier = 1
  #now: Position = { isAwake: false, row: undefined, next: undefined }

  override onLoad(): void {
    super.onLoad()
    this.stage.onTurn = by => this.preview(this.shownTier + by)
    this.stage.onWear = () => this.#wear()
    this.box.onStep = () => this.#step()
    const events = EventProxy.create(this.node)
    events.addEvent(this.track.events.step, () => this.#grown())
    events.addEvent(this.track.events.look, () => this.preview(this.shownTier))
    events.addEvent(EventType.ITEM_CHANGE, () => this.#draw())
  }

  override refresh(): void {
    this.#draw()
    this.preview(this.#now.row?.type ?? 1)
  }

  #draw(): void {
    this.#now = WingAndFaBaoManager.position(this.track)
    const { isAwake, row, next } = this.#now
    if (!row) return
    const { level, star, name, magic, magicPars, needItem } = row
    this.box.show({
      name,
      level: next ? tierAndStars(level, star) : fullTier(level),
      stars: star % 10,
      now: [magic, magicPars],
      next: next && [next.magic, next.magicPars],
      costs: needItem ?? [],
      step: isAwake ? '升级' : '激活',
    })
  }

  /** One can look one tier ahead. */
  protected preview(tier: number): void {
    const { isAwake, row } = this.#now
    const looks = rows(this.track.looks)
    const look = looks[tier - 1]
    if (!row || !look) return
    this.shownTier = tier
    const self = GameAPI.selfData
    const isReached = isAwake && tier <= row.type
    const { at } = this.track
    this.stage.show({
      name: rows(this.track.ladder).find(({ type }) => type === tier)?.name ?? '',
      look: this.lookOf(look.res),
      hasLeft: tier > 1,
      hasRight: tier < looks.length && tier <= row.type,
      isWorn: isReached ? self?.[at.lookKind] === LookKind.TIER && self[at.look] === tier : undefined,
      hint: isReached ? '' : `${tier}阶可得`,
    })
  }

  #wear(): void {
    const self = GameAPI.selfData
    const { lookKind, look } = this.track.at
    if (self?.[lookKind] === LookKind.TIER && self[look] === this.shownTier) return
    this.askLook(this.shownTier)
  }

  #step(): void {
    const { row, next } = this.#now
    if (row && next && !offerUpgradeCard(this.card, row)) this.askStep(next.type)
  }

  #grown(): void {
    const star = GameAPI.selfData?.[this.track.at.star] ?? 0
    this.box.flash(star > 10 && star % 10 === 1 ? TIER_FLASH : STEP_FLASH)
    this.refresh()
  }
}
