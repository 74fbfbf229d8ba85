import { AudioManager, SoundName } from '../../core/AudioManager'
import type { Node } from '../../engine/Node'
import { elementOf, mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import { onTouch } from '../../engine/touch'
import { type Tween, tween } from '../../engine/tween'
import ItemCell from '../../items/cells/ItemCell'
import { ItemManager } from '../../items/things/ItemManager'
import { ComponentBase } from '../../ui/panels/UIBase'
import { ToggleComp } from '../../ui/widgets/ToggleComp'

interface Prize {
  id: string
  count: number
  /** It was drawn, and can't be won again in this round. */
  isDrawn?: boolean
  /** It was won before, and can be won again. */
  isWon?: boolean
  isGrand?: boolean
}

class Sector extends Row<Prize> {
  readonly item = this.part('item', ItemCell)
  readonly grand = this.child('grand')

  show({ id, count, isDrawn = false, isWon = false, isGrand = false }: Prize): void {
    this.item.init({ id, count }, { showBinded: false, showBG: false })
    this.item.showFlag(isWon)
    this.mark('drawn', isDrawn)
    this.grand.active = isGrand
  }
}

/** The seconds for which the hand turns if the player skips the animation. */
const SKIPPED_TURN = 0.1
/** The seconds for which the prize is shown. */
const PRIZE_SHOWN = 2.5
/** The CSS class of the cell under the hand. */
const UNDER_HAND = 'passing'

/**
 * A wheel of prizes with a turning hand: `<i data-prefab="events/Wheel" data-node="wheel"></i>`. The page sets
 * `onStart` for the button in its middle, and calls `turnTo` with the drawn cell. Cells are numbered clockwise from 0.
 */
export default class Wheel extends ComponentBase {
  static override readonly className: string = 'Wheel'

  readonly cells = this.list('disc/cells', Sector)
  readonly imgSelect = this.child('disc/imgSelect')
  readonly btnStart = this.button('disc/btnStart', () => this.onStart())
  readonly checkBox = this.part('checkBox', ToggleComp)
  /** The won prize, which is shown over the middle of the wheel. */
  readonly joy = this.child('disc/joy')
  readonly prize = this.part('disc/joy/prize', ItemCell)
  readonly words = this.rich('disc/joy/words')
  /** The remaining seconds for which the prize is shown. */
  #prizeSeconds = 0
  /** The duration of a turn in seconds, and its number of full rounds. */
  seconds = 5
  rounds = 7
  onStart: () => void = () => {}
  #isOpen = true
  #turn: { tween: Tween<Node>; end(): void } | null = null
  /** The cell under the hand; -1 while the hand doesn't turn. */
  #litCell = -1

  override onLoad(): void {
    // a tap on the wheel skips the animation
    this.own(onTouch(this.child('disc'), 'click', () => this.#turn?.end()))
  }

  show(prizes: readonly Prize[]): void {
    elementOf(this.node).style.setProperty('--cells', String(prizes.length))
    this.cells.data = prizes
  }

  /** The degrees from one cell to the next. */
  get step(): number {
    return 360 / Math.max(1, this.cells.data.length)
  }
  get isTurning(): boolean {
    return this.#turn !== null
  }
  /** Whether the player skips the animation. */
  get skips(): boolean {
    return this.checkBox.toggle.isChecked
  }

  /** Turns the button on or off. It is always off while the hand turns. */
  set isOpen(on: boolean) {
    this.#isOpen = on
    this.btnStart.interactable = on && !this.isTurning
  }

  /** Turns the hand to a cell, and then calls `then`, unless the page was closed meanwhile. */
  turnTo(cell: number, then: () => void): void {
    this.rest()
    // cells are numbered clockwise, but angles grow counter-clockwise
    const cellAngle = -this.step * cell
    const end = () => {
      this.rest(cell)
      this.#celebrate(cell)
      then()
    }
    const angle = this.skips ? cellAngle : cellAngle - this.rounds * 360
    const hand = tween(this.imgSelect)
      .to(this.skips ? SKIPPED_TURN : this.seconds, { angle }, 'sineOut')
      .call(end)
      .start()
    this.#turn = { tween: hand, end }
    this.btnStart.interactable = false
    this.mark('turning', true)
  }

  /** Stops the hand, at a cell if one is given. */
  rest(cell?: number): void {
    this.#turn?.tween.stop()
    this.#turn = null
    this.mark('turning', false)
    this.#light(-1)
    for (const node of this.cells.rowNodes) mark(node, 'won', false)
    this.joy.active = false
    if (cell !== undefined) this.imgSelect.angle = -this.step * cell
    this.btnStart.interactable = this.#isOpen
  }
  override onDisable(): void {
    this.rest(0)
  }

  override update(dt: number): void {
    if (this.joy.active && (this.#prizeSeconds -= dt) <= 0) this.joy.active = false
    if (!this.#turn) return
    const { length } = this.cells.data
    const passed = Math.round(-this.imgSelect.angle / this.step)
    // the remainder may be negative
    const cell = ((passed % length) + length) % length
    this.#light(cell)
  }
  #light(cell: number): void {
    if (cell === this.#litCell) return
    const before = this.cells.rowAt(this.#litCell)
    const next = this.cells.rowAt(cell)
    if (before) mark(before, UNDER_HAND, false)
    if (next) {
      mark(next, UNDER_HAND, true)
      AudioManager.playSound(SoundName.click)
    }
    this.#litCell = cell
  }
  /** Shows the won prize. */
  #celebrate(cell: number): void {
    const node = this.cells.rowAt(cell)
    if (node) mark(node, 'won', true)
    const { id, count, isGrand = false } = this.cells.data[cell] ?? {}
    AudioManager.playSound(isGrand ? SoundName.levelup : SoundName.coin)
    if (!id || !count) return
    this.prize.init({ id, count }, { showBinded: false })
    this.words.text = ItemManager.getItemRichName(`${id},${count}`)
    mark(this.joy, 'great', isGrand)
    this.joy.active = true
    this.#prizeSeconds = PRIZE_SHOWN
  }
}
