import { assets } from '../../engine/assets'
import { SingleClass } from '../SingleClass'

/** The pictures of figures and tiles, which lie in the same store as the remote images. */
export class TextureCache extends SingleClass {
  releaseUnused(): void {
    assets.sweep()
  }
}
