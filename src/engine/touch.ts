import { type Disposer, Emitter } from './Emitter'
import { loop } from './loop'
import type { Node } from './Node'
import { press } from './press'
import { type Tween, tween } from './tween'

/**
 * The touch of a finger or mouse button, from press to release. Coordinates are in design units from the stage's
 * top-left corner.
 */
export class Touch {
  readonly startX: number
  readonly startY: number
  readonly mouse: boolean
  /** 0 for fingers and the main mouse button, 2 for the right one. */
  readonly button: number
  /** The distance of the last move. */
  dx = 0
  dy = 0
  /** Whether it has moved too far from its start to be a click. */
  moved = false
  /** Whether it was used for something else, such as a long press, and must not click as well. */
  noClick = false
  #stopped = false

  constructor(
    /** The browser's id of the pointer, which tells several fingers apart. */
    readonly id: number,
    /** The innermost node under the start of the touch. */
    readonly target: Node | null,
    public x: number,
    public y: number,
    { mouse = false, button = 0 } = {},
  ) {
    this.mouse = mouse
    this.button = button
    this.startX = x
    this.startY = y
  }

  moveTo(x: number, y: number): void {
    this.dx = x - this.x
    this.dy = y - this.y
    this.x = x
    this.y = y
    const tolerance = this.mouse ? MOUSE_TOLERANCE : FINGER_TOLERANCE
    if (Math.hypot(x - this.startX, y - this.startY) > tolerance) this.moved = true
  }

  /** Whether the touch began on the node or on one of its descendants. */
  isOn(node: Node | null | undefined): boolean {
    return Boolean(node && this.target?.isWithin(node))
  }

  /** Stops the event: no further nodes receive it. At the end of a touch, this also prevents the click. */
  stop(): void {
    this.#stopped = true
  }

  /**
   * Sends an event to the target and its ancestors: first from the root down to listeners with `capture`, then back up
   * to the others.
   */
  send(kind: TouchKind): void {
    this.#stopped = false
    const chain: Node[] = []
    for (let n = this.target; n; n = n.parent) chain.push(n)
    for (const n of [...chain].reverse()) if (!this.#stopped) n.emit(`${kind}:capture`, this)
    for (const n of chain) if (!this.#stopped) n.emit(kind, this)
    if (kind === 'touch-end' && this.#stopped) this.noClick = true
  }
}

/**
 * A touch that moves farther than this is neither a click nor a long press. Fingers roll, so they may move farther than
 * a mouse.
 */
const FINGER_TOLERANCE = 24
const MOUSE_TOLERANCE = 12
/**
 * Seconds to wait for a second click. It is the same everywhere, or some nodes would see a double click where others
 * see two clicks.
 */
export const DOUBLE_CLICK = 0.2
/** Seconds until a touch counts as a long press. */
const LONG_PRESS = 0.5
/**
 * The most seconds of a frame that count towards a long press, however long it takes. On a busy page, browsers run up to
 * three frames before they report that a finger has left the screen, so a short touch would become a long one.
 */
const COUNTED_FRAME = 0.1

export type TouchKind = 'touch-start' | 'touch-move' | 'touch-end' | 'touch-cancel'
type ClickKind = 'click' | 'spare-click'
type PointerKind = TouchKind | ClickKind | 'pointer-enter' | 'pointer-leave'

/**
 * Adds a listener for touches. Moves and the end of a touch go to the node on which it started. A click goes only to
 * the innermost node with a listener for `click`. If there is none, the innermost listener for `spare-click` receives
 * it. That is for items that only show an explanation: if they are inside a button or a row, these take the click.
 */
export function onTouch(
  node: Node,
  kind: PointerKind,
  handler: (touch: Touch) => void,
  { capture = false } = {},
): Disposer {
  node.skin?.touchable?.()
  return node.on(capture ? `${kind}:capture` : kind, handler)
}

/**
 * The node that receives a click on `node`. If an item that explains itself is inside a button or row, the button takes
 * the click, unless the HTML marks something in between with `data-own-tap`. Pictures of goods use this, because
 * pressing their row pays.
 */
export function clickReceiver(node: Node | null): Node | null {
  let spare: Node | null = null
  for (let current = node; current; current = current.parent) {
    if (current.listens('click')) return current
    if (current.listens('spare-click')) spare ??= current
    if (spare && current.settings.ownTap !== undefined) break
  }
  return spare
}

/** Handlers for the gestures on a node. */
export interface Gestures {
  click?: ((touch: Touch) => void) | undefined
  doubleClick?: ((touch: Touch) => void) | undefined
  longPress?: ((touch: Touch) => void) | undefined
}

const bound = new WeakMap<Node, Map<object, Disposer>>()

/**
 * Sets the gestures of a node for one binder. They replace the earlier gestures of the same binder; an empty object
 * removes them. Gestures of other binders stay: a window, a cell in it and a helper may all listen to the same click.
 */
export function bindGestures(node: Node, gestures: Gestures, binder: object): void {
  let binders = bound.get(node)
  if (!binders) bound.set(node, (binders = new Map()))
  binders.get(binder)?.()
  binders.set(binder, addGestures(node, gestures))
}

/** Adds gestures that don't replace others. Returns a function that removes them. */
export function addGestures(
  node: Node,
  { click, doubleClick, longPress }: Gestures,
  kind: ClickKind = 'click',
): Disposer {
  const ends: Disposer[] = []
  if (click || doubleClick) ends.push(...clicks(node, kind, click, doubleClick))
  if (longPress) ends.push(...longPresses(node, longPress))
  return () => {
    for (const end of ends.splice(0)) end()
  }
}

type TouchHandler = (touch: Touch) => void

/**
 * Handles clicks. If there is also a handler for double clicks, a single click waits until no second one can follow.
 */
function clicks(node: Node, kind: ClickKind, click?: TouchHandler, doubleClick?: TouchHandler): Disposer[] {
  let waiting: Tween<Node> | null = null
  const end = onTouch(node, kind, touch => {
    if (!doubleClick) return click?.(touch)
    if (waiting) {
      waiting.stop()
      waiting = null
      return doubleClick(touch)
    }
    waiting = tween(node).delay(DOUBLE_CLICK)
    const single = press.partOfPress(() => click?.(touch))
    waiting.call(() => {
      waiting = null
      single()
    })
    waiting.start()
  })
  return [end, () => waiting?.stop()]
}

function longPresses(node: Node, longPress: TouchHandler): Disposer[] {
  let stopCounting: Disposer | null = null
  const release = () => {
    stopCounting?.()
    stopCounting = null
  }
  return [
    release,
    onTouch(node, 'touch-start', touch => {
      release()
      let held = 0
      stopCounting = loop.addStep(dt => {
        held += Math.min(dt, COUNTED_FRAME)
        if (held < LONG_PRESS) return
        release()
        if (!node.isValid) return
        touch.noClick = true
        longPress(touch)
      })
    }),
    onTouch(node, 'touch-move', touch => touch.moved && release()),
    onTouch(node, 'touch-end', release),
    onTouch(node, 'touch-cancel', release),
  ]
}

const DOWN = 'down'
const ACTIVITY = 'activity'

/** The last position of the pointer, in design units, and events for all touches, wherever they are. */
export const pointer = {
  x: 0,
  y: 0,
  events: new Emitter(),
  /** Adds a handler that is called before the touched node receives the touch. */
  onDown(handler: (touch: Touch) => void): Disposer {
    return pointer.events.on(DOWN, handler)
  },
  /** Reports a new touch to the handlers of `onDown`. */
  down(touch: Touch): void {
    pointer.events.emit(DOWN, touch)
  },
  /** Adds a handler for signs that somebody uses the page without pressing: mouse moves and the wheel. */
  onActivity(handler: () => void): Disposer {
    return pointer.events.on(ACTIVITY, handler)
  },
  reportActivity(): void {
    pointer.events.emit(ACTIVITY)
  },
}
