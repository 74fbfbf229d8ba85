// What name plates are made of. The parts keep what they show, so that they can be filled before they have a place
// on the screen, and only draw when it changes.
import { Component } from '../engine/Component'
import { type DigitFont, DigitSprites, digitFont } from '../engine/canvas/digits'
import { Node } from '../engine/Node'
import type { Look } from '../engine/page/pictures'
import type { Sheet, TextStyle } from '../engine/Skin'
import { lookPicture } from './mapPictures'

export function part<C extends Component>(parent: Node, name: string, type: new (node: Node) => C): C {
  return parent.addChild(new Node(name)).addComponent(type)
}

/** A name or another text that seldom changes. */
export class PlateText extends Component {
  static override readonly className: string = 'PlateText'

  readonly #style: TextStyle = { size: 18, color: '#fff4e4', outline: '#140d06', outlineWidth: 2 }
  #text = ''

  set size(size: number) {
    this.#style.size = size
  }

  get text(): string {
    return this.#text
  }
  set text(text: string) {
    if (text === this.#text) return
    this.#text = text
    this.redraw()
  }

  get color(): string {
    return this.#style.color ?? ''
  }
  set color(color: string) {
    if (color === this.#style.color) return
    this.#style.color = color
    this.redraw()
  }

  redraw(): void {
    this.node.skin?.showText(this.#text, this.#style)
  }
}

let numbers: Promise<DigitFont> | null = null

/** Hit points, which change with every blow. */
export class PlateNumber extends DigitSprites {
  static override readonly className: string = 'PlateNumber'

  #isInked = false

  override redraw(): void {
    super.redraw()
    if (this.#isInked || !this.node.skin) return
    this.#isInked = true
    numbers ??= digitFont('white', 15, { F: 'F' })
    void numbers.then(font => {
      if (this.isValid) this.show(this.text, font)
    })
  }
}

/** A plain rectangle of its node's size. */
export class PlateBox extends Component {
  static override readonly className: string = 'PlateBox'

  #color = ''

  set color(color: string) {
    this.#color = color
    this.redraw()
  }
  redraw(): void {
    this.node.skin?.showBox(this.#color)
  }
}

const [BAR_WIDTH, BAR_HEIGHT] = [60, 5]

export class PlateBar extends Component {
  static override readonly className: string = 'PlateBar'

  readonly #fill = part(this.node, 'Bar', PlateBox)
  #progress = 0

  constructor(node: Node) {
    super(node)
    node.setSize(BAR_WIDTH + 2, BAR_HEIGHT + 2)
    this.#fill.color = '#58c94a'
    this.#fill.node.active = false
  }

  /** From 0 to 1. */
  get progress(): number {
    return this.#progress
  }
  set progress(share: number) {
    const within = Math.max(0, Math.min(1, share))
    if (within === this.#progress) return
    this.#progress = within
    const width = Math.round(BAR_WIDTH * within)
    const { node } = this.#fill
    node.active = width > 0
    if (!width) return
    node.setSize(width, BAR_HEIGHT)
    node.x = (width - BAR_WIDTH) / 2
  }

  redraw(): void {
    this.node.skin?.showBox('#160a08')
  }
}

export class PlatePicture extends Component {
  static override readonly className: string = 'PlatePicture'

  #sheet: Sheet | null = null
  #gray = false
  #look: Look | null = null

  get sheet(): Sheet | null {
    return this.#sheet
  }
  set sheet(sheet: Sheet | null) {
    this.#sheet = sheet
    this.redraw()
  }

  get gray(): boolean {
    return this.#gray
  }
  set gray(gray: boolean) {
    if (gray === this.#gray) return
    this.#gray = gray
    this.redraw()
  }

  /** One of the icons that windows show, too; drawn when it comes to a screen. */
  set look(look: Look) {
    this.#look = look
    this.redraw()
  }

  redraw(): void {
    const { skin } = this.node
    if (!skin) return
    const look = this.#look
    this.#look = null
    if (look) void lookPicture(look).then(sheet => this.isValid && (this.sheet = sheet))
    skin.tint({ gray: this.#gray })
    skin.showFrame(this.#sheet, null)
  }
}
