import { RemoteLoadManager } from '../../core/loading/RemoteLoadManager'
import { TimeManager } from '../../core/TimeManager'
import { Node } from '../../engine/Node'
import { itemManager } from '../../needs/itemManager'
import { EffectComp } from '../figures/EffectComp'
import { itemPicture } from '../map/mapPictures'
import { PlateBox, PlatePicture, PlateText, part } from './plateParts'

/** Seconds for which the bubble is visible. */
const SHOWN = 1

/** A bubble above a figure's head that shows an item it has won. */
export class PlateBubble {
  readonly node: Node
  readonly #icon: PlatePicture
  readonly #effect: EffectComp
  readonly #number: PlateText
  /** The address of the loaded picture. */
  #url = ''
  #timer = 0

  constructor(plate: Node) {
    this.node = plate.addChild(new Node('qipao'))
    this.node.setPosition(84, 0)
    const ground = part(this.node, 'ground', PlateBox)
    ground.node.setSize(76, 76)
    ground.node.opacity = 190
    ground.color = '#0f2a2f'
    this.#icon = part(this.node, 'icon', PlatePicture)
    this.#icon.node.setSize(44, 44)
    this.#icon.node.y = 10
    this.#effect = EffectComp.create(this.node)
    this.#number = part(this.node, 'txtNum', PlateText)
    this.#number.node.y = -24
    this.hide()
  }

  show(itemId: string, text: string): void {
    this.hide()
    this.node.active = true
    this.#number.text = text
    const effect = itemManager.getItemConfigEffecyById(itemId)
    this.#effect.node.active = effect > 0
    this.#icon.node.active = effect <= 0
    if (effect > 0) this.#effect.play(effect)
    else this.#load(itemManager.getItemIcon(itemId))
    this.#timer = TimeManager.doOnce(() => this.hide(), SHOWN)
  }

  #load(url: string): void {
    this.#icon.node.active = url !== ''
    if (!url) return
    this.#url = url
    itemPicture(url, (loadedUrl, sheet) => {
      if (loadedUrl === this.#url) this.#icon.sheet = sheet
    })
  }

  hide(): void {
    TimeManager.clearTimer(this.#timer)
    this.#timer = 0
    this.node.active = false
    this.#icon.sheet = null
    if (this.#url) RemoteLoadManager.getInstance().releaseRes(this.#url)
    this.#url = ''
  }

  onFrame(dt: number): void {
    if (this.node.active && this.#effect.node.active) this.#effect.onFrame(dt)
  }
}
