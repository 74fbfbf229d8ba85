import { drawPicture, images, type Look, pictures } from './pictures'
import { Widget } from './Widget'

export interface LoadedImage {
  readonly url: string
  readonly width: number
  readonly height: number
}

/** A picture, by the name that the game gives it or by the address of an image. */
export class Sprite extends Widget {
  #name = ''
  #asked = ''

  /** The address that was asked for last, while nothing else was shown since. */
  get asked(): string {
    return this.#asked
  }

  get frame(): string {
    return this.#name
  }
  set frame(name: string) {
    this.#asked = ''
    if (name === this.#name) return
    this.#name = name
    this.#draw(name ? pictures.find(name) : null)
  }

  /** Some atlases hold the states of one picture; their frames are named alone. */
  changeSpriteFrameFromAtlas(name: string): void {
    this.frame = name
  }

  show(look: Look): void {
    this.#asked = ''
    this.#name = ''
    this.#draw(look)
  }

  /**
   * Shows an image once it has arrived. Gives nothing when it can't be loaded (the catalogue's picture of
   * that name stands in) and when another picture was asked for meanwhile.
   */
  async load(url: string, name = url): Promise<LoadedImage | null> {
    this.#asked = url
    if (!/^([a-z]+:|\/)/.test(url) || !images.isThere(url)) {
      // there is only the name
      this.#name = name
      this.#draw(pictures.find(name))
      return null
    }
    const image = new Image()
    image.src = url
    const arrived = await image.decode().then(
      () => true,
      () => false,
    )
    if (!arrived) images.isMissing(url)
    if (this.#asked !== url || !this.isValid) return null
    this.#name = name
    this.#draw(arrived ? { image: url } : pictures.find(name))
    return arrived ? { url, width: image.naturalWidth, height: image.naturalHeight } : null
  }

  #draw(look: Look | null): void {
    drawPicture(this.el, look)
  }

  set gray(on: boolean) {
    this.mark('gray', on)
  }
}
