import type { Disposer } from './Emitter'
import { guard } from './faults'
import { loop } from './loop'
import type { Node } from './Node'

export type ComponentClass<C extends Component = Component> = new (node: Node) => C
/** A class for lookups. Unlike `ComponentClass`, it may be abstract or have another constructor. */
export type ComponentType<C extends Component = Component> = abstract new (...args: never[]) => C

/**
 * The behaviour of a node. Its hooks run in this order: `onLoad`, `onEnable`, `start`, `update` in each frame,
 * `onDisable`, `onDestroy`.
 */
export abstract class Component {
  /** The name by which `getComponent('UIPanel')` finds this class and its subclasses. */
  static readonly className: string = ''

  readonly node: Node
  #enabled = true
  #state: 'new' | 'loaded' | 'running' | 'destroyed' = 'new'
  #owned: Disposer[] | null = null
  /** Whether `start` was called. The loop does that before the first frame. */
  started = false

  constructor(node: Node) {
    this.node = node
  }

  /** Called once, when the node first becomes active in a running tree. */
  onLoad(): void {}
  /** Called each time that the component becomes active. */
  onEnable(): void {}
  /** Called once, before the first `update`. */
  start(): void {}
  /** Called in each frame while the component is active. `_dt` is the time since the last one, at most 0.25 seconds. */
  update(_dt: number): void {}
  /** Called each time that the component stops being active. */
  onDisable(): void {}
  /** Called when the component is destroyed, if `onLoad` was called. */
  onDestroy(): void {}

  get enabled(): boolean {
    return this.#enabled
  }
  set enabled(on: boolean) {
    this.#enabled = on
    this.nodeRefresh()
  }

  /** False once the component is destroyed. */
  get isValid(): boolean {
    return this.#state !== 'destroyed'
  }

  /**
   * Releases a resource (a listener, timer, texture or socket) when the component is destroyed. Returns the resource,
   * so that it can be passed on in the same statement.
   */
  own<T extends Disposer | { dispose(): void }>(resource: T): T {
    const release: Disposer = 'dispose' in resource ? () => resource.dispose() : resource
    if (this.#state === 'destroyed') release()
    else {
      this.#owned ??= []
      this.#owned.push(release)
    }
    return resource
  }

  getComponent<C extends Component>(type: ComponentType<C>): C | null {
    return this.node.getComponent(type)
  }

  destroy(): void {
    if (this.#state === 'destroyed') return
    this.nodeStop()
    const wasLoaded = this.#state !== 'new'
    this.#state = 'destroyed'
    if (wasLoaded) guard(() => this.onDestroy())
    for (const release of this.#owned?.reverse() ?? []) guard(release)
    this.#owned = null
    this.node.forget(this)
  }

  // The methods below are called by the node. Their names begin with "node", so that no subclass overrides them by
  // accident.

  get nodeRuns(): boolean {
    return this.#state === 'running'
  }

  nodeLoad(): void {
    if (this.#state !== 'new') return
    this.#state = 'loaded'
    guard(() => this.onLoad())
  }

  nodeRefresh(): void {
    if (this.#enabled && this.node.running) this.nodeRun()
    else this.nodeStop()
  }

  nodeRun(): void {
    this.nodeLoad()
    // `onLoad` may have destroyed or disabled the component
    if (this.#state !== 'loaded' || !this.#enabled || !this.node.running) return
    this.#state = 'running'
    loop.add(this, this.update !== Component.prototype.update)
    guard(() => this.onEnable())
  }

  nodeStop(): void {
    if (this.#state !== 'running') return
    this.#state = 'loaded'
    loop.remove(this)
    guard(() => this.onDisable())
  }
}
