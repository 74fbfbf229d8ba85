import { SingleClass } from '../../core/SingleClass'
import { TimeManager } from '../../core/TimeManager'
import { assets, type Picture } from '../../engine/assets'
import type { Disposer } from '../../engine/Emitter'
import type { Node } from '../../engine/Node'

/** Seconds before a picture that didn't come is asked for again. */
const WAITS = [2, 8]

/**
 * Holds a picture as `assets.use` does. What a line that breaks for a moment has lost comes all the same, a little
 * later: each failure is told, and whether another attempt follows.
 */
export function usePatiently(
  url: string,
  ready: (picture: Picture) => void,
  failed: (error: unknown, isLast: boolean) => void,
  isOfMany = false,
): Disposer {
  let end: Disposer = () => {}
  const load = (attempt: number) => {
    const retry = (error: unknown) => {
      const wait = WAITS[attempt]
      if (wait !== undefined) {
        const timer = TimeManager.doOnce(() => load(attempt + 1), wait)
        end = () => TimeManager.clearTimer(timer)
      }
      failed(error, wait === undefined)
    }
    end = assets.use(url, ready, retry, isOfMany)
  }
  load(0)
  return () => end()
}

/** Remote pictures, each held by the node that shows it: one at a time, until it is released or the node ends. */
export class ResourceManager extends SingleClass {
  readonly #held = new Map<Node, Disposer>()

  /**
   * Calls back with the address asked for and its picture. A later request of the same node replaces this one.
   */
  loadRemoteSpriteFrame(
    url: string,
    ready: (url: string, picture: Picture) => void,
    owner: Node,
    failed: (error: unknown) => void = error => console.warn(error),
  ): void {
    if (!this.#held.has(owner)) owner.own(() => this.releaseRemoteSprite(owner))
    else this.#held.get(owner)?.()
    this.#held.set(
      owner,
      usePatiently(
        url,
        picture => ready(url, picture),
        (error, isLast) => isLast && failed(error),
      ),
    )
  }

  releaseRemoteSprite(owner: Node): void {
    this.#held.get(owner)?.()
    this.#held.delete(owner)
  }

  override destroy(): void {
    for (const release of this.#held.values()) release()
    this.#held.clear()
  }
}
