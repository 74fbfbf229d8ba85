import type { Disposer } from './Emitter'
import { guard } from './faults'
import type { Sheet } from './Skin'

/** What loading takes from outside; tests hand in their own. */
interface Outside {
  fetch(
    url: string,
    init?: RequestInit,
  ): Promise<Pick<Response, 'ok' | 'status' | 'arrayBuffer' | 'blob' | 'text' | 'json'>>
  decode(file: Blob): Promise<ImageBitmap>
  /** Milliseconds. */
  now(): number
}

const page: Outside = {
  fetch: (url, init) => fetch(url, init),
  decode: file => createImageBitmap(file),
  now: () => performance.now(),
}

/** A loaded picture. It stays while somebody holds it, and after that until the next sweep. */
export class Picture implements Sheet {
  readonly key: string
  readonly image: Sheet['image']
  readonly width: number
  readonly height: number
  #holds = 0
  #owned: Disposer[] = []
  #now: () => number
  /** When the last hold ended. */
  idleSince: number

  constructor(key: string, image: Sheet['image'], now = page.now) {
    this.key = key
    this.image = image
    this.width = image.width
    this.height = image.height
    this.#now = now
    this.idleSince = now()
  }

  get holds(): number {
    return this.#holds
  }

  hold(): this {
    this.#holds++
    return this
  }

  release(): void {
    if (this.#holds === 0) throw new Error(`${this.key} is released more often than it is held`)
    if (--this.#holds === 0) this.idleSince = this.#now()
  }

  /** What is made from the picture, as its copy on the graphics card, goes with it. */
  own(release: Disposer): void {
    this.#owned.push(release)
  }

  free(): void {
    for (const release of this.#owned.splice(0)) guard(release)
    if ('close' in this.image) this.image.close()
  }
}

/** Files packed for the client, asked for by their path; the index tells under which name each is kept. */
export class Bundle {
  readonly version: string
  readonly #assets: Assets
  readonly #url: string
  readonly #files: Readonly<Record<string, string>>

  constructor(assets: Assets, url: string, index: { version: string; files: Record<string, string> }) {
    this.version = index.version
    this.#assets = assets
    this.#url = url
    this.#files = index.files
  }

  has(path: string): boolean {
    return Object.hasOwn(this.#files, path)
  }

  /** Where the file is; a path that the bundle lacks is an error of its own, not a failed request. */
  url(path: string): string {
    const file = this.has(path) ? this.#files[path] : undefined
    if (file === undefined) throw new Error(`${this.#url} has no ${path}`)
    return `${this.#url}/${file}`
  }

  async bytes(path: string): Promise<Uint8Array> {
    return this.#assets.bytes(this.url(path))
  }

  async picture(path: string): Promise<Picture> {
    return this.#assets.picture(this.url(path))
  }

  /** The file came damaged. The browser has stored it so, and must ask anew. */
  distrust(path: string): void {
    this.#assets.damaged.add(this.url(path))
  }
}

export class Assets {
  readonly #outside: Outside
  readonly #pictures = new Map<string, Picture>()
  readonly #loading = new Map<string, Promise<Picture>>()
  /** What a screen does with a picture before anybody shows it, so that no frame has to wait for that. */
  prepare: ((picture: Picture) => Promise<void>) | null = null
  /** The addresses of pictures that are prepared before all others. */
  readonly urgent = new Set<string>()
  /** Addresses for which the browser's store must not answer the next time. */
  readonly damaged = new Set<string>()
  readonly #expected = new Map<string, Promise<Uint8Array | null>>()

  constructor(outside: Partial<Outside> = {}) {
    this.#outside = { ...page, ...outside }
  }

  async #get(url: string): Promise<Awaited<ReturnType<Outside['fetch']>>> {
    const reply = await this.#outside.fetch(url, this.damaged.has(url) ? { cache: 'reload' } : {})
    if (!reply.ok) throw new Error(`${url} answered ${reply.status}`)
    this.damaged.delete(url)
    return reply
  }

  async bytes(url: string): Promise<Uint8Array> {
    const expected = this.#expected.get(url)
    this.#expected.delete(url)
    return (await expected) ?? new Uint8Array(await (await this.#get(url)).arrayBuffer())
  }

  /** Loads a file before anybody asks for it; the first who does gets it. */
  expect(url: string): void {
    // what fails now is asked for again when it is needed
    this.#expected.set(
      url,
      this.bytes(url).catch(() => null),
    )
  }

  /** Nobody asks any more. */
  forgetExpected(): void {
    this.#expected.clear()
  }

  async text(url: string): Promise<string> {
    return (await this.#get(url)).text()
  }

  /** The version only keeps an old index out of the browser's cache. */
  async bundle(url: string, version = ''): Promise<Bundle> {
    const index = `${url}/index.json${version && `?v=${encodeURIComponent(version)}`}`
    const reply = await this.#get(index)
    try {
      return new Bundle(this, url, await reply.json())
    } catch (error) {
      this.damaged.add(index)
      throw error
    }
  }

  /** One request for each address, however many ask; a failed one is made anew for the next who asks. */
  picture(url: string): Promise<Picture> {
    const there = this.#pictures.get(url)
    if (there) return Promise.resolve(there)
    let loading = this.#loading.get(url)
    if (!loading) {
      loading = this.#load(url).finally(() => this.#loading.delete(url))
      this.#loading.set(url, loading)
    }
    return loading
  }

  async #load(url: string): Promise<Picture> {
    const image = await this.#outside.decode(await (await this.#get(url)).blob())
    const picture = new Picture(url, image, this.#outside.now)
    await this.prepare?.(picture)
    this.#pictures.set(url, picture)
    return picture
  }

  /**
   * Holds a picture until the returned disposer is called, and hands it over: at once when it is there already,
   * never after the disposer.
   */
  use(url: string, ready: (picture: Picture) => void, failed: (error: unknown) => void): Disposer {
    let wanted = true
    let held: Picture | null = null
    const take = (picture: Picture): void => {
      if (!wanted) return
      held = picture.hold()
      ready(picture)
    }
    const there = this.#pictures.get(url)
    if (there) take(there)
    else this.picture(url).then(take, error => wanted && failed(error))
    return () => {
      wanted = false
      held?.release()
      held = null
    }
  }

  /** Frees the pictures that nobody has held for so many milliseconds. */
  sweep(idle = 0): void {
    const now = this.#outside.now()
    for (const [url, picture] of this.#pictures) {
      if (picture.holds > 0 || now - picture.idleSince < idle) continue
      this.#pictures.delete(url)
      picture.free()
    }
  }

  /** Loaded pictures, held or not. */
  get size(): number {
    return this.#pictures.size
  }
}

export const assets = new Assets()

/**
 * Loads the files that a text needs of a font (a CSS font text, "16px Name"); nothing to wait for gives null.
 * Chinese fonts come in a hundred files, each with some of the characters.
 */
export function fontFor(font: string, text: string): Promise<unknown> | null {
  if (typeof document === 'undefined' || document.fonts.check(font, text)) return null
  return document.fonts.load(font, text)
}
