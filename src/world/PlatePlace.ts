import { Node } from '../engine/Node'
import { EffectComp } from './EffectComp'

/** A row of a plate for what few have: there is nothing of it until it is first shown. */
export class PlatePlace {
  node: Node | null = null
  effect: EffectComp | null = null
  readonly #plate: Node
  readonly #name: string
  readonly #index: number

  constructor(plate: Node, name: string, index = Number.POSITIVE_INFINITY) {
    this.#plate = plate
    this.#name = name
    this.#index = index
  }

  get active(): boolean {
    return this.node?.active ?? false
  }

  /** Gives the node while it is shown. */
  show(shown: boolean): Node | null {
    if (shown) this.node ??= this.#plate.addChild(new Node(this.#name), this.#index)
    if (this.node) this.node.active = shown
    return shown ? this.node : null
  }

  /** Plays an effect without end; without one, ends what was playing. */
  play(effectId: unknown): void {
    const id = Number(effectId) || 0
    if (id > 0 && this.node) {
      this.effect ??= EffectComp.create(this.node)
      if (this.effect.effectId !== id) this.effect.play(id)
      return
    }
    this.effect?.dispose()
    this.effect = null
  }

  onFrame(dt: number): void {
    this.effect?.onFrame(dt)
  }
}
