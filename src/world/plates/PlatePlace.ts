import { Node } from '../../engine/Node'
import { EffectComp } from '../figures/EffectComp'

/**
 * A row of the name plate above a figure, for what only few figures have, such as a title. Its node is only made when it
 * is first shown.
 */
export class PlatePlace {
  node: Node | null = null
  effect: EffectComp | null = null
  /** The effects that are playing on the whole plate. */
  readonly #playing: EffectComp[]
  readonly #plate: Node
  readonly #name: string
  /** The row's position among the parts of the plate: 0 is behind all others, infinite in front of them. */
  readonly #index: number

  constructor(playing: EffectComp[], plate: Node, name: string, index = Number.POSITIVE_INFINITY) {
    this.#playing = playing
    this.#plate = plate
    this.#name = name
    this.#index = index
  }

  get width(): number {
    return this.node?.width ?? 0
  }
  /** The height that the row really covers: its effects leave the upper and lower quarter free. */
  get height(): number {
    return (this.node?.height ?? 0) / 2
  }

  get active(): boolean {
    return this.node?.active ?? false
  }

  /** Shows or hides the row. Returns its node if it is visible. */
  show(shown: boolean): Node | null {
    if (shown) this.node ??= this.#plate.addChild(new Node(this.#name), this.#index)
    if (this.node) this.node.active = shown
    return shown ? this.node : null
  }

  /** Plays an endless effect, or ends it if there is no id. */
  play(effectId: unknown): void {
    const id = Number(effectId) || 0
    if (id > 0 && this.node) {
      if (!this.effect) {
        this.effect = EffectComp.create(this.node)
        this.#playing.push(this.effect)
      }
      if (this.effect.effectId !== id) this.effect.play(id)
    } else if (this.effect) {
      this.#playing.splice(this.#playing.indexOf(this.effect), 1)
      this.effect.dispose()
      this.effect = null
    }
  }
}
