import { Container, Sprite, Texture } from 'pixi.js'
import type { Disposer } from '../Emitter'
import type { Frame } from '../frames'
import type { Node } from '../Node'
import type { Sheet, Skin, TextStyle, Tint } from '../Skin'
import { ink, type Stroke } from './ink'
import { cut, type Shade, stretch, textureOf, wholeOf } from './textures'

/** Between the canvas's root and the screen stands the camera. */
export interface View {
  toScreen(x: number, y: number): { x: number; y: number }
  fromScreen(x: number, y: number): { x: number; y: number }
}

const RADIANS = Math.PI / 180

/** A node drawn on the map canvas. One that shows nothing itself only carries its children. */
export class CanvasSkin implements Skin {
  readonly #view: View
  /** None for the root, whose place is the camera's business. */
  readonly #node: Node | null
  #drawing: Container
  #sheet: Sheet | null = null
  #frame: Frame | null = null
  #shade: Shade = 'plain'
  /** A texture of this node alone, for what is drawn in the node's size. */
  #stretched: Texture | null = null
  #stretchedFrame: Frame | null = null
  #width = 0
  #height = 0
  #text: Disposer | null = null

  constructor(view: View, drawing: Container, node: Node | null = null) {
    this.#view = view
    this.#drawing = drawing
    this.#node = node
  }

  /** What stands directly under the root is a layer: a change of order in one costs the others nothing. */
  make(child: Node): CanvasSkin {
    return new CanvasSkin(this.#view, new Container({ isRenderGroup: this.#node === null }), child)
  }

  insert(child: Skin, before: Skin | null): void {
    if (!(child instanceof CanvasSkin)) return
    const drawing = child.#drawing
    drawing.removeFromParent()
    const at = before instanceof CanvasSkin ? this.#drawing.children.indexOf(before.#drawing) : -1
    this.#drawing.addChildAt(drawing, at < 0 ? this.#drawing.children.length : at)
  }

  sort(node: Node): void {
    const order: Container[] = []
    for (const { skin } of node.children) if (skin instanceof CanvasSkin) order.push(skin.#drawing)
    const { children } = this.#drawing
    if (order.length !== children.length) return
    for (const [i, drawing] of order.entries()) children[i] = drawing
    const group = this.#drawing.renderGroup ?? this.#drawing.parentRenderGroup
    if (group) group.structureDidChange = true
  }

  place(node: Node): void {
    const drawing = this.#drawing
    drawing.position.set(node.x, -node.y)
    if (node.scaleX !== drawing.scale.x || node.scaleY !== drawing.scale.y)
      drawing.scale.set(node.scaleX, node.scaleY)
    drawing.rotation = -node.angle * RADIANS
    drawing.alpha = node.opacity / 255
    drawing.visible = node.active
    if (node.width !== this.#width || node.height !== this.#height) {
      this.#width = node.width
      this.#height = node.height
      this.#show(this.#sheet, this.#frame)
    }
  }

  remove(): void {
    this.#drawing.removeFromParent()
  }

  destroy(): void {
    this.#text?.()
    this.#stretched?.destroy()
    this.#drawing.destroy()
  }

  showFrame(sheet: Sheet | null, frame: Frame | null): void {
    if (this.#text) this.#erase()
    if (sheet !== this.#sheet || frame !== this.#frame) this.#show(sheet, frame)
  }

  showText(text: string, style: TextStyle): void {
    const last = this.#text
    this.#text = text ? ink.text(text, style, stroke => this.#showStroke(stroke)) : null
    if (!text) this.#show(null, null)
    last?.()
  }

  showBox(color: string | null): void {
    this.#erase()
    if (color) this.#showStroke(ink.color(color))
    else this.#show(null, null)
  }

  #erase(): void {
    this.#text?.()
    this.#text = null
  }

  #showStroke({ page, frame }: Stroke): void {
    this.#show(page, frame)
  }

  #show(sheet: Sheet | null, frame: Frame | null): void {
    this.#sheet = sheet
    this.#frame = frame
    if (!sheet) {
      if (this.#drawing instanceof Sprite) this.#drawing.texture = Texture.EMPTY
      return
    }
    const shown = frame ?? wholeOf(sheet)
    const texture = textureOf(sheet, shown, this.#shade)
    this.#sprite().texture = this.#width || this.#height ? this.#fit(texture, shown) : texture
  }

  /** A bar changes its width with every blow, so its texture is changed and not made anew. */
  #fit(texture: Texture, frame: Frame): Texture {
    const width = this.#width || frame.w
    const height = this.#height || frame.h
    const own = this.#stretched
    if (own?.trim && own.source === texture.source && this.#stretchedFrame === frame) {
      stretch(own.trim, frame, width, height)
      own.update()
      return own
    }
    own?.destroy()
    this.#stretched = cut(texture.source, frame, width, height)
    this.#stretched.dynamic = true
    this.#stretchedFrame = frame
    return this.#stretched
  }

  /** Most nodes only carry others, so the sprite is made when there is something to show. */
  #sprite(): Sprite {
    const carrier = this.#drawing
    if (carrier instanceof Sprite) return carrier
    const sprite = new Sprite()
    sprite.allowChildren = true
    const { parent } = carrier
    if (parent) {
      parent.addChildAt(sprite, parent.children.indexOf(carrier))
      parent.removeChild(carrier)
    }
    for (const child of [...carrier.children]) sprite.addChild(child)
    sprite.tint = carrier.tint
    sprite.blendMode = carrier.blendMode
    carrier.destroy()
    this.#drawing = sprite
    if (this.#node) this.place(this.#node)
    return sprite
  }

  tint(look: Tint): void {
    this.#drawing.tint = look.color ?? 0xffffff
    this.#drawing.blendMode = look.glow ? 'add' : 'inherit'
    const shade = look.gray ? 'gray' : look.bright ? 'bright' : 'plain'
    if (shade === this.#shade) return
    this.#shade = shade
    this.#show(this.#sheet, this.#frame)
  }

  toScreen(x: number, y: number): { x: number; y: number } {
    let at = { x, y }
    for (let node = this.#node; node?.skin instanceof CanvasSkin; node = node.parent) {
      const { cos, sin } = turn(node.angle)
      const [right, up] = [at.x * node.scaleX, at.y * node.scaleY]
      at = { x: node.x + right * cos - up * sin, y: node.y + right * sin + up * cos }
    }
    return this.#view.toScreen(at.x, at.y)
  }

  fromScreen(x: number, y: number): { x: number; y: number } {
    const way: Node[] = []
    for (let node = this.#node; node?.skin instanceof CanvasSkin; node = node.parent) way.push(node)
    let at = this.#view.fromScreen(x, y)
    for (const node of way.reverse()) {
      const { cos, sin } = turn(node.angle)
      const [right, up] = [at.x - node.x, at.y - node.y]
      at = { x: (right * cos + up * sin) / node.scaleX, y: (up * cos - right * sin) / node.scaleY }
    }
    return at
  }

  measure(): { width: number; height: number } {
    const frame = this.#frame ?? (this.#sheet && wholeOf(this.#sheet))
    return { width: this.#width || (frame?.w ?? 0), height: this.#height || (frame?.h ?? 0) }
  }
}

const turn = (angle: number) => ({ cos: Math.cos(angle * RADIANS), sin: Math.sin(angle * RADIANS) })
