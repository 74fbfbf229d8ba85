import { SKILL_XINGCHENGBIAN } from '../../config/constants'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { ComponentBase } from '../../ui/panels/UIBase'
import { CdMaskComp } from '../../ui/widgets/CdMaskComp'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import type { QuickBarEntry } from '../../world/player/SelfData'
import { countOf } from '../skills/bag'
import { SkillManager } from '../skills/SkillManager'
import { CellType } from './QuickBarManager'
import { type Wait, waitAfterCast, waitAfterUse, waitOf } from './slotWaits'

/** Waits below this many ms count no seconds, and nobody has to be told that they are over. */
const LONG = 1_500
/** Seconds. */
const FLASH = 0.5

/** What the cells of both screens show of a slot: its picture, how many there are, how long it can't be used. */
export class SlotFace extends ComponentBase {
  static override readonly className: string = 'SlotFace'

  readonly icon = this.sprite('icon')
  readonly txt_num = this.label('txt_num')
  readonly cdMask = this.part('cdMask', CdMaskComp)
  readonly sh_effect = this.part('sh_effect', EffectUIComp)
  #slot: QuickBarEntry | null = null
  /** Its own time runs, whose end is worth a flash. */
  #isCooling = false
  /** Seconds for which it still flashes. */
  #flash = 0

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SKILL_CD, (skill, shared) =>
      this.#wait(this.#slot && waitAfterCast(this.#slot, skill, shared)),
    )
    events.addEvent(EventType.ITEM_CD_CHANGE, (item: string, key: string) =>
      this.#wait(this.#slot && waitAfterUse(this.#slot, item, key)),
    )
    events.addEvent(EventType.ITEM_CHANGE, changes => {
      if (!changes || String(this.#slot?.id) in changes) this.showCount()
    })
  }

  /** Nothing for an empty slot. */
  show(slot: QuickBarEntry | null, picture = '', wait = slot && waitOf(slot)): void {
    this.#slot = slot
    this.txt_num.text = ''
    this.cdMask.node.active = slot !== null
    this.mark('skill', slot !== null && slot.type !== CellType.ITEM_CELL)
    if (!slot) this.icon.frame = ''
    else void this.icon.load(picture)
    this.showCount()
    this.#isCooling = false
    this.cdMask.reset()
    this.#wait(wait)
  }

  /** What one doesn't have is grey. */
  showCount(): void {
    const { type, id = '' } = this.#slot ?? {}
    if (type === CellType.ITEM_CELL) {
      const count = countOf(id)
      this.txt_num.text = count ?? ''
      this.icon.gray = count === 0
    } else this.icon.gray = Number(id) === SKILL_XINGCHENGBIAN && !SkillManager.getSkill(id)
  }

  showOrHideEffect(show: boolean, effectId = 0): void {
    this.sh_effect.effectId = show ? effectId : 0
    this.sh_effect.node.active = show
    if (show) this.sh_effect.startPlay(-1)
    else this.sh_effect.stopPlay()
  }

  #wait(wait: Wait | null): void {
    if (!wait) return
    const isLong = wait.whole > LONG
    this.mark('brief', !isLong)
    this.cdMask.initData({ showsTime: isLong })
    this.cdMask.runCd(wait.left, wait.whole)
    this.#isCooling ||= isLong && !wait.isShared
  }

  override update(dt: number): void {
    if (this.#flash > 0) {
      this.#flash -= dt
      // or it would flash again whenever the bar comes back into sight
      if (this.#flash <= 0) this.mark('ready', false)
    }
    if (!this.#isCooling || this.cdMask.isCding()) return
    this.#isCooling = false
    this.#flash = FLASH
    this.mark('ready')
  }
}
