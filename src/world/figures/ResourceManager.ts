import { SingleClass } from '../../core/SingleClass'
import { TimeManager } from '../../core/TimeManager'
import { assets, type Picture } from '../../engine/assets'
import type { Disposer } from '../../engine/Emitter'
import type { Node } from '../../engine/Node'

/** Seconds before a picture that didn't come is asked for again. */
const WAITS = [2, 8]

/** Asks again for each picture that never came and is still wanted. */
const lost = new Set<() => void>()

/** The line is back. */
export function loadLost(): void {
  for (const load of [...lost]) load()
}

/**
 * Holds a picture as `assets.use` does. What a broken line has lost comes all the same, a little later or when the line
 * is back: each failure is told, and whether it was the last attempt until then.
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
      } else {
        const again = () => {
          lost.delete(again)
          load(0)
        }
        lost.add(again)
        end = () => void lost.delete(again)
      }
      failed(error, wait === undefined)
    }
    end = assets.use(url, ready, retry, { isOfMany })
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
