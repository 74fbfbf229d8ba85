import type { ViewPlayerInfo } from '../../../protocol/codec'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { emptyPicture, type Slot, slotsWithGear, wornIn } from '../../items/worn/wornSlot'
import { UIBase } from '../../ui/panels/UIBase'
import GearBoard, { type Door, type Worn } from './GearBoard'

/** Some slots of a container of worn gear, in the order in which the page shows them. */
export const slotsOf = (container: number, ...slots: number[]): Slot[] => slots.map(slot => [container, slot])

/** A page of the character window with some kinds of worn gear, either the player's own or that of `otherPlayer`. */
export abstract class GearPage extends UIBase {
  /** The slots beside the figure; `right` and `below` are the others. Those for which the game has no gear are left out. */
  protected abstract readonly left: readonly Slot[]
  protected abstract readonly right: readonly Slot[]
  protected readonly below: readonly Slot[] = []
  /** Whether a slot is shown yet. */
  protected isOpen(_at: Slot): boolean {
    return true
  }
  /** The buttons to windows with further pieces. */
  protected doors(): readonly Door[] {
    return []
  }
  /** Whether the figure has its aura of divine might (神威). */
  protected readonly hasAura: boolean = true

  readonly board = this.part('board', GearBoard)
  /** The player whose gear is shown; null for one's own. */
  otherPlayer: ViewPlayerInfo | null = null

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ROLE_CLOTH_CHANGE, () => this.showModel())
    events.addEvent(EventType.WEIDUI_CHANGE, changed => {
      const all = [...this.left, ...this.right, ...this.below]
      if (all.some(([container]) => changed.includes(container))) this.fill()
    })
  }

  override refresh(otherPlayer?: ViewPlayerInfo | null): void {
    this.otherPlayer = otherPlayer ?? null
    super.refresh()
  }
  override draw(): void {
    this.fill()
    this.showModel()
    if (this.hasAura) this.board.showMight(this.otherPlayer)
    this.board.doors.data = this.doors()
  }

  protected showModel(): void {
    this.board.showModel(this.otherPlayer)
  }

  protected fill(): void {
    const exists = slotsWithGear()
    const show = (slots: readonly Slot[]) =>
      slots.filter(slot => exists(slot) && this.isOpen(slot)).map(slot => this.worn(slot))
    this.board.left.data = show(this.left)
    this.board.right.data = show(this.right)
    this.board.below.data = show(this.below)
  }
  protected worn(at: Slot): Worn {
    return { at, item: wornIn(at, this.otherPlayer), isFree: !this.otherPlayer, place: emptyPicture(at) }
  }
}
