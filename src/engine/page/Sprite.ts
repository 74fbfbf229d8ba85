import { loadImage } from './lostImages'
import { drawPicture, images, type Look, pictures } from './pictures'
import { Widget } from './Widget'

export interface LoadedImage {
  readonly url: string
  readonly width: number
  readonly height: number
}

/** Shows a picture, by the game's name for it or by the address of an image. */
export class Sprite extends Widget {
  #name = ''
  #requestedUrl = ''

  /** The address that was requested last. Empty if another picture was shown since. */
  get requestedUrl(): string {
    return this.#requestedUrl
  }

  /** The game's name for the shown picture, such as "com_red". */
  get frame(): string {
    return this.#name
  }
  set frame(name: string) {
    this.#requestedUrl = ''
    if (name === this.#name) return
    this.#name = name
    this.#draw(name ? pictures.find(name) : null)
  }

  /** Does the same as setting `frame`. Callers use it for pictures with several states, such as the sides of a die. */
  changeSpriteFrameFromAtlas(name: string): void {
    this.frame = name
  }

  /** Shows a picture by its description rather than its name. */
  show(look: Look): void {
    this.#requestedUrl = ''
    this.#name = ''
    this.#draw(look)
  }

  /**
   * Shows an image once it is loaded. If it can't be loaded, the catalogue's picture of that name is shown instead, and
   * the result is null. It is also null if another picture was requested meanwhile.
   */
  async load(url: string, name = url): Promise<LoadedImage | null> {
    this.#requestedUrl = url
    if (!/^([a-z]+:|\/)/.test(url) || !images.isThere(url)) {
      // only a name was given, or the image is known to be missing
      this.#name = name
      this.#draw(pictures.find(name))
      return null
    }
    const image = await loadImage(url, () => {
      if (this.#requestedUrl !== url || !this.isValid) return
      // until the line is back
      this.#name = name
      this.#draw(pictures.find(name))
    })
    if (!image) images.noteMissing(url)
    if (this.#requestedUrl !== url || !this.isValid) return null
    this.#name = name
    this.#draw(image ? { image: url } : pictures.find(name))
    return image ? { url, width: image.naturalWidth, height: image.naturalHeight } : null
  }

  #draw(look: Look | null): void {
    drawPicture(this.el, look)
  }

  set gray(on: boolean) {
    this.mark('gray', on)
  }
}
