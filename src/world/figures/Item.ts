import { ATT } from '../../config/ATT'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { RemoteLoadManager } from '../../core/loading/RemoteLoadManager'
import { PoolManager, PoolType } from '../../core/PoolManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { itemManager } from '../../needs/itemManager'
import { itemPicture } from '../map/mapPictures'
import { HeadBase } from '../plates/HeadBase'
import { PlatePicture, part } from '../plates/plateParts'
import { CritterBase } from './CritterBase'
import type { CritterData } from './CritterData'
import { CritterUtils } from './CritterUtils'
import { EffectComp } from './EffectComp'

/** How far the depth of an item, and that of its name plate, is below that of a figure on the same cell. */
const GROUND = 10_000
const PLATE_GROUND = 900
/** The height of an item in pixels. Its name plate is above it. */
const HEIGHT = 30
/** The lowest quality that has a sound of its own when the item falls. */
const RARE = 3

/** Days after the server's opening during which items glow and appear sooner. */
const GLOWING_DAYS = 3

/** An item on the ground. */
export class Item extends CritterBase {
  static override readonly className: string = 'Item'

  readonly icon = part(this.node, 'body', PlatePicture)
  readonly bodyNode = this.icon.node
  /** The item itself, if it is drawn as an effect instead of a picture. */
  itemEffect: EffectComp | null = null
  /** The glow around the item. */
  effectComp: EffectComp | null = null
  /** The address of the loaded picture. */
  iconUrl = ''
  /** The timers for the item's appearance, and for its glow. */
  itemTimeId = -1
  dropTimeId = -1
  /** Seconds until the item becomes visible, and from then on until it glows. */
  awaitTime = 1
  /** Whether the item takes no place in the bag. Set when the player's pet is going to fetch it. */
  isVirtual = false

  get templateId(): string {
    return this._critterData.getString(ATT.net_template_id)
  }

  override init(data: CritterData): void {
    super.init(data)
    this._modelHeight = HEIGHT
    this.bodyNode.scale = 0.5
  }

  override onLoad(): void {
    super.onLoad()
    if (ServerTimeUtils.getOpenServerDay() > GLOWING_DAYS) this.awaitTime = 1 + Math.random()
    this.setLogicPos(this._critterData.getNumber(ATT.net_x), this._critterData.getNumber(ATT.net_y))
    this.itemTimeId = TimeManager.doOnce(() => this.#appear(), this.awaitTime)
    EventUtils.instance.emit(EventType.DROP_ITEM_ADDED, this.id)
  }

  #appear(): void {
    const isRare = (itemManager.getCfgById(this.templateId)?.quality ?? 0) >= RARE
    // The attribute is 1 for items that have just fallen. Those that were there before the player came make no sound.
    if (this._critterData.getBoolen(ATT.net_level))
      AudioManager.playSound(isRare ? SoundName.treasure : SoundName.drop)
    const effect = this._critterData.getNumber(ATT.net_item_effect)
    if (effect > 0) {
      this.itemEffect = EffectComp.create(this.bodyNode)
      this.itemEffect.play(effect)
    } else this.#loadIcon(this._critterData.getString(ATT.net_img_name))
    this.initHead()
    this.updateNameShow()
  }

  #loadIcon(url: string): void {
    this.iconUrl = url
    itemPicture(url, (_, sheet) => {
      if (this.isValid) this.icon.sheet = sheet
    })
  }

  override onFrame(dt: number): void {
    this.effectComp?.onFrame(dt)
    this.itemEffect?.onFrame(dt)
  }

  override setAttValue(att: ATT, value: unknown): void {
    super.setAttValue(att, value)
    this.mHead?.updateAttValue(att)
    if (att === ATT.net_show_name) this.updateNameShow()
  }

  override setLogicPos(x: number, y: number): void {
    super.setLogicPos(x, y)
    const position = CritterUtils.logicPos2PixesPos(x, y)
    this.node.setPosition(position.x, position.y)
    this.node.zIndex = Math.abs(position.y) - GROUND
    this.#placePlate()
  }

  // ---- the plate ----

  initHead(): void {
    if (!this.mHead) {
      const plate = PoolManager.create(PoolType.HeadItem)
      this.mHead = plate?.getComponent(HeadBase) ?? null
      if (!plate || !this.mHead) return
      plate.name = this.id
      this.node.parent?.addChild(plate)
    }
    this.mHead.node.active = false
    this.#placePlate()
    this.mHead.dataSource = this._critterData
  }

  #placePlate(): void {
    if (!this.mHead) return
    const y = this.node.y + HEIGHT
    this.mHead.setPos(this.node.x, y)
    this.mHead.node.zIndex = Math.abs(y) - PLATE_GROUND
  }

  /** Only shows name and glow for items that the player wants to see. */
  updateNameShow(): void {
    if (!this.mHead) return
    const isNamed = this._critterData.getBoolen(ATT.net_show_name)
    this.mHead.node.active = isNamed
    // an item wears no clothes, so the attribute contains its glow
    if (isNamed) this.showEffect(this._critterData.getNumber(ATT.net_cloth))
    else this.removeEffect()
  }

  /** Shows the glow a little later, behind the item or in front of it. */
  showEffect(effectId: number, front = false): void {
    if (ServerTimeUtils.getOpenServerDay() > GLOWING_DAYS || effectId <= 0 || this.effectComp) return
    TimeManager.clearTimer(this.dropTimeId)
    this.dropTimeId = TimeManager.doOnce(() => {
      this.effectComp = EffectComp.create(this.node)
      this.effectComp.play(effectId)
      this.effectComp.node.siblingIndex = front ? 1 : 0
    }, this.awaitTime)
  }
  removeEffect(): void {
    TimeManager.clearTimer(this.dropTimeId)
    this.dropTimeId = -1
    this.effectComp?.dispose()
    this.effectComp = null
  }

  // ---- touch and removal ----

  /** A tap hits the item within half a cell around it. */
  override isTouched(px: number, py: number): boolean {
    if (!this.isAttached() || !this.node.active || this.isDead()) return false
    return (
      !this._critterData.getBoolen(ATT.net_not_selected) &&
      Math.abs(px - this.node.x) <= ConfigAPI.CELL_HALF_WIDTH &&
      Math.abs(py - this.node.y) < ConfigAPI.CELL_HALF_HEIGHT
    )
  }

  override dispose(): void {
    super.dispose()
    TimeManager.clearTimer(this.itemTimeId)
    this.itemTimeId = -1
    this.removeEffect()
    this.icon.sheet = null
    if (this.iconUrl) RemoteLoadManager.getInstance().releaseRes(this.iconUrl)
    this.iconUrl = ''
    PoolManager.recycle(this.mHead?.node, PoolType.HeadItem)
    this.mHead = null
    this.itemEffect?.dispose()
    this.itemEffect = null
    this.node.destroy()
  }
}
