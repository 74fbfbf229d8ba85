import { ATT } from '../../config/ATT'
import type { Pooled } from '../../core/PoolManager'
import { Component } from '../../engine/Component'
import type { Node } from '../../engine/Node'
import { CritterType } from '../figures/CritterConst'
import type { CritterData } from '../figures/CritterData'
import { LineKind, type Plate, PlateLine, Rank } from './crowd'
import { PlateBubble } from './PlateBubble'
import { PlateText, part } from './plateParts'

const ranks: Partial<Record<CritterType, Rank>> = {
  [CritterType.NPC]: Rank.townspeople,
  [CritterType.PLAYER]: Rank.players,
  [CritterType.MONSTER]: Rank.foes,
  [CritterType.COLLECT]: Rank.foes,
  [CritterType.ITEM]: Rank.finds,
}

/** The name plate above a figure. Plates are reused, so each new figure sets everything again. */
export abstract class HeadBase extends Component implements Pooled, Plate {
  static override readonly className: string = 'HeadBase'

  readonly txtName = this.makeName()
  readonly lines: PlateLine[] = [new PlateLine(this, LineKind.name, this.txtName)]
  _isSelected = false
  #data: CritterData | null = null
  #bubble: PlateBubble | null = null

  protected makeName(): PlateText {
    return part(this.node, 'nodeName', PlateText)
  }

  get rank(): Rank {
    if (this._isSelected) return Rank.chosen
    const type: CritterType = this.#data?.getNumber(ATT.net_type) ?? 0
    if (type === CritterType.SELF) return Rank.own
    // dead figures don't need room for their plates
    return this.#data?.getBoolen(ATT.net_dead) ? Rank.others : (ranks[type] ?? Rank.others)
  }

  /** The attributes that the plate shows. */
  get dataSource(): CritterData | null {
    return this.#data
  }
  set dataSource(data: CritterData | null) {
    this.#data = data
    if (data) this.updateByDataSource()
  }
  /** The same attributes as `dataSource`, for reading. */
  get data(): CritterData | null {
    return this.#data
  }

  protected updateByDataSource(): void {}
  updateAttValue(_att: ATT, _newValue?: unknown, _oldValue?: unknown): void {}
  updateName(): void {}

  doSelected(selected: boolean): void {
    this._isSelected = selected
  }
  setPos(x: number, y: number): void {
    this.node.setPosition(x, y)
  }
  /** Sets the height of the figure, on which the place of its name depends. */
  setNamePos(_height: number): void {}

  /** Shows a bubble with an item and a number for a moment. */
  showPop(itemId: string, text: string | number): void {
    this.#bubble ??= new PlateBubble(this.node)
    this.#bubble.show(itemId, String(text))
  }

  unuse(): void {
    this.#data = null
    this._isSelected = false
    this.node.opacity = 255
    this.#bubble?.hide()
  }
  override onDestroy(): void {
    this.unuse()
  }

  override update(dt: number): void {
    this.#bubble?.onFrame(dt)
  }
}

/** Arranges rows from bottom to top. Hidden ones take no space. */
export function stack(from: number, ...rows: readonly (readonly [row: Node | null, height: number])[]): void {
  let y = from
  for (const [row, height] of rows) {
    if (!row?.active) continue
    row.y = y + height / 2
    y += height
  }
}
