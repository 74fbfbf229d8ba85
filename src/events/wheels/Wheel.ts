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
  /** It is gone from the wheel. */
  isDrawn?: boolean
  /** It was won before, and may come again. */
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

/** Seconds in which the hand goes straight to its prize, and for which the prize is shown. */
const STRAIGHT = 0.1
const JOY = 2.5
const LIGHT = 'passing'

/**
 * A wheel of prizes with a hand that turns over them: `<i data-prefab="events/Wheel" data-node="wheel"></i>`. Its page says what
 * a press of `btnStart` asks, and lets it `turnTo` what was drawn. Cells count from 0, the way a clock goes.
 */
export default class Wheel extends ComponentBase {
  static override readonly className: string = 'Wheel'

  readonly cells = this.list('disc/cells', Sector)
  readonly imgSelect = this.child('disc/imgSelect')
  readonly btnStart = this.button('disc/btnStart', () => this.onStart())
  readonly checkBox = this.part('checkBox', ToggleComp)
  /** What was won, over the middle of the wheel. */
  readonly joy = this.child('disc/joy')
  readonly prize = this.part('disc/joy/prize', ItemCell)
  readonly words = this.rich('disc/joy/words')
  #joyEnds = 0
  /** How long the hand turns, and how often it goes round. */
  seconds = 5
  rounds = 7
  onStart: () => void = () => {}
  #isOpen = true
  #turn: { tween: Tween<Node>; end(): void } | null = null
  #lit = -1

  override onLoad(): void {
    // a touch of the wheel skips the wait
    this.own(onTouch(this.child('disc'), 'click', () => this.#turn?.end()))
  }

  show(prizes: readonly Prize[]): void {
    elementOf(this.node).style.setProperty('--cells', String(prizes.length))
    this.cells.data = prizes
  }

  get step(): number {
    return 360 / Math.max(1, this.cells.data.length)
  }
  get isTurning(): boolean {
    return this.#turn !== null
  }
  get skips(): boolean {
    return this.checkBox.toggle.isChecked
  }

  /** Whether there is something to draw; while the hand turns, nobody can. */
  set isOpen(on: boolean) {
    this.#isOpen = on
    this.btnStart.interactable = on && !this.isTurning
  }

  /** Turns to a prize that was drawn, then tells. One that leaves meanwhile is told nothing. */
  turnTo(cell: number, then: () => void): void {
    this.rest()
    const rest = -this.step * cell
    const end = () => {
      this.rest(cell)
      this.#celebrate(cell)
      then()
    }
    const angle = this.skips ? rest : rest - this.rounds * 360
    const hand = tween(this.imgSelect)
      .to(this.skips ? STRAIGHT : this.seconds, { angle }, 'sineOut')
      .call(end)
      .start()
    this.#turn = { tween: hand, end }
    this.btnStart.interactable = false
    this.mark('turning', true)
  }

  /** Stands still there, or where it stood. */
  rest(cell?: number): void {
    this.#turn?.tween.stop()
    this.#turn = null
    this.mark('turning', false)
    this.#light(-1)
    for (const node of this.cells.rowNodes) mark(node, 'won', false)
    this.joy.active = false
    if (cell !== undefined) this.imgSelect.angle = cell ? -this.step * cell : 0
    this.btnStart.interactable = this.#isOpen
  }
  override onDisable(): void {
    this.rest(0)
  }

  override update(dt: number): void {
    if (this.joy.active && (this.#joyEnds -= dt) <= 0) this.joy.active = false
    if (!this.#turn) return
    const { length } = this.cells.data
    const passed = Math.round(-this.imgSelect.angle / this.step)
    this.#light(((passed % length) + length) % length)
  }
  #light(cell: number): void {
    if (cell === this.#lit) return
    const before = this.cells.rowAt(this.#lit)
    const next = this.cells.rowAt(cell)
    if (before) mark(before, LIGHT, false)
    if (next) {
      mark(next, LIGHT, true)
      AudioManager.playSound(SoundName.click)
    }
    this.#lit = cell
  }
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
    this.#joyEnds = JOY
  }
}
