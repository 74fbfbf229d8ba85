import { assets } from '../../engine/assets'
import { SingleClass } from '../SingleClass'

/** Releases pictures of figures and map tiles. They are in the same cache as the remote images. */
export class TextureCache extends SingleClass {
  releaseUnused(): void {
    assets.sweep()
  }
}
