import { assets } from '../../engine/assets'
import { SingleClass } from '../SingleClass'

/**
 * Releases the pictures of figures and map tiles that nobody holds. All pictures are in one cache (`assets`), so this
 * does the same as `RemoteLoadManager.releaseUnUsed`.
 */
export class TextureCache extends SingleClass {
  releaseUnused(): void {
    assets.sweep()
  }
}
