import { MyLog } from '../../core/MyLog'
import type { Frame } from '../../engine/frames'
import { Node } from '../../engine/Node'
import type { EffectFrames } from '../../needs/binManager'
import { binManager } from '../../needs/binManager'
import { ComponentBase } from '../panels/UIBase'

/** What happens after the last repetition of an effect. */
export enum EndAction {
  /** The last frame stays visible. */
  STAY = 0,
  HIDE = 1,
  REMOVE = 2,
}

/** How far a picture extends to the sides of its node, and above it. */
export interface Reach {
  side: number
  top: number
}
/** The available space for a picture. 0 means unlimited. */
export interface Room {
  width: number
  height: number
}

/** How far the largest frames of an effect extend. */
export const reachOf = (frames: readonly Frame[]): Reach => ({
  side: Math.max(0, ...frames.map(({ dx, w }) => Math.max(-dx, dx + w))),
  top: Math.max(0, ...frames.map(({ dy }) => -dy)),
})
/** The scale at which a picture fits into the available space; at most 1. */
export function scaleToFit({ side, top }: Reach, { width, height }: Room): number {
  const scaleToWidth = width && side ? width / (2 * side) : 1
  const scaleToHeight = height && top ? height / top : 1
  return Math.min(1, scaleToWidth, scaleToHeight)
}

/** Moves frames so that their common middle is on the node. Usually their origin is a figure's feet. */
function centred(frames: readonly Frame[]): Frame[] {
  const x = (Math.min(...frames.map(({ dx }) => dx)) + Math.max(...frames.map(({ dx, w }) => dx + w))) / 2
  const y = (Math.min(...frames.map(({ dy }) => dy)) + Math.max(...frames.map(({ dy, h }) => dy + h))) / 2
  return frames.map(frame => ({ ...frame, dx: frame.dx - x, dy: frame.dy - y }))
}

interface Play {
  startFrame?: number
  /** The number of repetitions. With 0 or -1, the effect repeats until `stopPlay`. */
  times?: number
  /** Called after the last repetition. */
  onEnd?: (() => void) | undefined
  /** The ms within which its pictures have to be loaded. An effect that would come later ends unseen. */
  patience?: number
}

/** Plays an effect in a window. Its HTML can set `data-effect-id`, `data-auto-play` and `data-loop-count`. */
export class EffectUIComp extends ComponentBase {
  static override readonly className: string = 'EffectUIComp'

  static create(parent: Node): EffectUIComp {
    return parent.addChild(new Node('effect')).addComponent(EffectUIComp)
  }

  /** The id of the effect that `startPlay` plays, or of the latest one that `play` was called with. */
  effectId = Number(this.node.settings.effectId ?? 0)
  autoPlay = this.node.settings.autoPlay !== undefined
  /** The usual number of repetitions; below 1, the effect repeats until `stopPlay`. */
  loopCount = Number(this.node.settings.loopCount ?? -1)
  /** The ms of one repetition. 0 means the effect's own time. */
  renderTime = 0
  endAction = EndAction.STAY
  /** The available space, into which larger effects are shrunk. */
  room: (() => Room) | null = null
  /** Whether the effect's middle is on the node, for effects that are shown without a figure. */
  isCentred = false
  /** The frames of the loaded effect. */
  #shown: EffectFrames | null = null
  /** The id of the loaded effect. `effectId` may already be that of the next one. */
  #shownId = 0
  /** The number of the latest call of `play`. */
  #loading = 0
  /** The number of the latest call whose pictures are loaded. */
  #loaded = 0
  /** The index of the visible frame, and for how many ms it has been shown. */
  #frame = 0
  #passed = 0
  /** The remaining repetitions; infinite for an endless effect. */
  #times = 0
  #playing = false
  #onEnd: Play['onEnd']
  /** For how many more ms the effect may load. */
  #patience = Number.POSITIVE_INFINITY

  override onEnable(): void {
    if (this.autoPlay && this.effectId) this.startPlay()
  }

  /** Whether an effect is playing or still being loaded. */
  get isPlaying(): boolean {
    return this.#playing
  }
  /** Whether the effect is still being loaded. */
  get isLoading(): boolean {
    return this.#playing && this.#loaded !== this.#loading
  }
  /** The opposite of `isPlaying`. */
  isEnd(): boolean {
    return !this.#playing
  }

  /** Plays the effect `effectId`. */
  startPlay(times = this.loopCount, onEnd?: () => void): void {
    this.play(this.effectId, { times, onEnd })
  }

  /** Loads an effect and plays it. */
  play(effectId: number, options: Play = {}): void {
    const { startFrame = 0, times = this.loopCount, onEnd, patience = Number.POSITIVE_INFINITY } = options
    this.node.active = true
    this.#patience = patience
    this.#times = times > 0 ? times : Number.POSITIVE_INFINITY
    this.#onEnd = onEnd
    this.#playing = true
    this.#passed = 0
    this.#frame = startFrame
    void this.#load(effectId)
  }

  async #load(effectId: number): Promise<void> {
    const call = ++this.#loading
    this.effectId = effectId
    if (effectId !== this.#shownId || !this.#shown) {
      const loaded = await binManager.load(effectId).catch(error => {
        MyLog.error(error)
        return null
      })
      // another effect may have been requested in the meantime
      if (call !== this.#loading || !this.isValid) {
        loaded?.release()
        return
      }
      this.#shown?.release()
      this.#shown = loaded && this.isCentred ? { ...loaded, frames: centred(loaded.frames) } : loaded
      this.#shownId = effectId
      if (!loaded) this.#clear()
      this.node.skin?.tint({ glow: loaded?.glow ?? false })
    }
    // calculated each time, because the available space is unknown while the page is hidden
    if (this.room && this.#shown) this.node.scale = scaleToFit(reachOf(this.#shown.frames), this.room())
    this.#loaded = call
    if (this.#shown) {
      this.#draw()
      return
    }
    // The effect is missing. Callers who wait for its end can continue; an endless one has no end to report.
    const hasEnd = this.#playing && Number.isFinite(this.#times)
    if (hasEnd) this.#end()
    else this.#playing = false
  }

  override update(dt: number): void {
    if (this.isLoading) {
      this.#patience -= dt * 1000
      if (this.#patience < 0) this.#giveUp()
      return
    }
    const shown = this.#shown
    if (!this.#playing || !shown) return
    this.#passed += dt * 1000
    const time = this.renderTime > 0 ? this.renderTime / shown.frames.length : shown.frameTime
    const steps = Math.floor(this.#passed / time)
    if (!steps) return
    this.#passed -= steps * time
    const frame = this.#frame + steps
    this.#times -= Math.floor(frame / shown.frames.length)
    if (this.#times <= 0) {
      this.#frame = shown.frames.length - 1
      this.#draw()
      this.#end()
    } else {
      this.#frame = frame % shown.frames.length
      this.#draw()
    }
  }

  #draw(): void {
    const shown = this.#shown
    if (shown) this.node.skin?.showFrame(shown.sheet, shown.frames[this.#frame] ?? null)
  }

  #end(): void {
    this.#playing = false
    const onEnd = this.#onEnd
    this.#onEnd = undefined
    if (this.endAction === EndAction.HIDE) this.#clear()
    if (this.endAction === EndAction.REMOVE) this.node.destroy()
    onEnd?.()
  }

  /** Ends an effect that is still being loaded, and that must not appear afterwards. */
  #giveUp(): void {
    this.#loading++
    this.#clear()
    this.#end()
  }

  #clear(): void {
    this.node.skin?.showFrame(null)
  }

  /** Stops the effect and hides it. `onEnd` isn't called. */
  stopPlay(): void {
    // an effect that is still being loaded must not appear afterwards
    this.#loading++
    this.#playing = false
    this.#onEnd = undefined
    this.#clear()
  }
  /** Stops the effect, and keeps one of its frames visible. */
  stopAndFrame(frame: number): void {
    this.#playing = false
    this.#onEnd = undefined
    this.#frame = frame
    this.#draw()
  }

  override onDestroy(): void {
    this.#shown?.release()
    this.#shown = null
  }
}
