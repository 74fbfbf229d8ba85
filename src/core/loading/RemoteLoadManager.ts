import { assets, type Picture } from '../../engine/assets'
import { guard } from '../../engine/faults'
import { images } from '../../engine/page/pictures'
import { sound } from '../../engine/sound'
import { MyLog } from '../MyLog'
import { SingleClass } from '../SingleClass'
import { RemoveLoadUtils } from './RemoveLoadUtils'

/**
 * Receives the requested address and the picture, or null if it can't be loaded. By the address, a caller that has
 * requested another picture since can ignore this one.
 */
type Callback = (url: string, picture: Picture | null) => void

/** Seconds between two clean-ups. */
const SWEEP_INTERVAL = 10
/** Seconds for which a picture without holders stays loaded. */
const MAX_IDLE = 60

/** Loads remote images. They stay loaded while a caller holds them. */
export class RemoteLoadManager extends SingleClass {
  /** The number of holders of each address, including those that are still loading. */
  readonly #holders = new Map<string, number>()
  readonly #held = new Map<string, Picture>()
  #sinceSweep = 0

  /** Sets the address below which all remote files are. */
  init(root: string): void {
    RemoveLoadUtils.root = root.endsWith('/') ? root : `${root}/`
    sound.root = `${RemoveLoadUtils.root}sound/`
  }

  /** Loads an image and holds it until `releaseRes`. If it can't be loaded, the callback receives null. */
  loadIconImg(url: string, callback: Callback): void {
    this.#holders.set(url, (this.#holders.get(url) ?? 0) + 1)
    this.loadTexture(url, (_, picture) => {
      if (picture && this.#holders.has(url) && !this.#held.has(url)) this.#held.set(url, picture.hold())
      callback(url, picture)
    })
  }

  /** Loads an image without a hold. A caller that keeps showing it must hold and release it itself. */
  loadTexture(url: string, callback: Callback): void {
    if (!images.isThere(url)) {
      queueMicrotask(() => guard(() => callback(url, null)))
      return
    }
    assets.picture(url).then(
      picture => guard(() => callback(url, picture)),
      error => {
        MyLog.log('no image', url, error)
        images.noteMissing(url)
        guard(() => callback(url, null))
      },
    )
  }

  /** Gives back a hold of `loadIconImg`, even if the image is still loading. */
  releaseRes(url: string): void {
    const left = (this.#holders.get(url) ?? 0) - 1
    if (left > 0) {
      this.#holders.set(url, left)
      return
    }
    this.#holders.delete(url)
    this.#held.get(url)?.release()
    this.#held.delete(url)
  }

  /** Called every frame. Regularly releases pictures that nobody has held for a while. */
  releaseCatch(dt: number): void {
    this.#sinceSweep += dt
    if (this.#sinceSweep < SWEEP_INTERVAL) return
    this.setGCTime()
    assets.sweep(MAX_IDLE * 1000)
  }
  /** Restarts the time to the next clean-up. */
  setGCTime(): void {
    this.#sinceSweep = 0
  }
  /** Immediately releases all pictures that nobody holds. */
  releaseUnUsed(): void {
    assets.sweep()
  }
}
