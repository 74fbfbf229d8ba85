import { ATT } from '../../config/ATT'
import { HAT_DEFAULT_RES } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { fashionModel } from '../../core/looks'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Node } from '../../engine/Node'
import type { Tint } from '../../engine/Skin'
import { loadOrder } from '../loadOrder'
import type { FrameOrder } from './BinManager'
import { CritterBase } from './CritterBase'
import { ActionType, CritterType, DIR, isStep, ModelType } from './CritterConst'
import type { CritterData } from './CritterData'
import { DressComp, type LayerGroup } from './DressComp'
import { Shadow } from './Shadow'

/** The depth of the body's layers: in front of the effects at the figure's feet. */
const LAYERS_Z = 10

/**
 * A walking figure leans over the foot that carries it, by LEAN degrees around a point HIP pixels above the ground.
 * Otherwise only the moving hem would show from behind that it walks, since long robes hide the legs.
 */
const LEAN = 5
const HIP = 44

/** Pixels by which wings are worn higher when the figure is seen from behind, where they would cover arms and waist. */
const wingsUp: Partial<Record<DIR, number>> = {
  [DIR.DIR_UP]: 18,
  [DIR.DIR_UP_RIGHT]: 10,
  [DIR.DIR_UP_LEFT]: 10,
}

/** The height of a figure whose shadow has the size in which it was drawn. */
const SHADOW_HEIGHT = 110

/** Figures of which a small picture is enough for a while. */
const companyTypes: readonly CritterType[] = [CritterType.PLAYER, CritterType.PET, CritterType.FOLLOWER]

/** The layers that load after the bodies of all figures in sight. */
const laterBy: Partial<Record<ModelType, number>> = {
  [ModelType.Weapon]: loadOrder.weapon,
  [ModelType.Wing]: loadOrder.wing,
}

/** The layers that are put on and taken off as the attributes say, with the names of their nodes. */
const layerNames: readonly [ModelType, string][] = [
  [ModelType.Weapon, 'Weapon'],
  [ModelType.Wing, 'Wing'],
  [ModelType.Hat, 'Hat'],
  [ModelType.Mount_Down, 'Mount_Down'],
  [ModelType.Mount_Up, 'Mount_Up'],
]

/** The drawn body of a figure. Its attributes decide which layers it wears, its action which frames they show. */
export abstract class CritterBody extends CritterBase {
  dir = DIR.DIR_DOWN
  actionType = ActionType.Stand

  readonly bodyNode = this.node.addChild(new Node('body'))
  readonly #shadow = this.bodyNode.addChild(new Node('shadow'))
  /** The layers by `ModelType`; null for those that aren't worn. */
  readonly dressComps: (DressComp | null)[] = new Array(8).fill(null)
  /** The order of the layers, which depends on action and direction. Only human figures have one. */
  mFrameOrder: FrameOrder | null = null
  mCurrentFrame = 0
  /** The action and direction for which the layers were last sorted; -1 if they have to be sorted. */
  #ordered = -1
  /** The colour of the whole body, for layers that are put on later. */
  #color = 0xffffff
  #isGray = false
  /** Layers whose pictures are still loading, and without which the figure isn't shown: body and hair. */
  readonly #missingLayers = new Set<ModelType>()
  /**
   * The layers as a group. They change to an action together; only the wings may still stand while the figure walks.
   */
  readonly #layerGroup: LayerGroup = {
    canShow: action =>
      this.dressComps.every((dress, layer) => layer === ModelType.Wing || !dress || dress.canShow(action)),
    choose: () => {
      for (const dress of this.dressComps) dress?.choose()
    },
  }
  /** Whether the hair has to be taken off: the figure has none, or its clothes cover the head. */
  #isCovered = false

  constructor(node: Node) {
    super(node)
    // effects of a greater depth are in front of the body
    this.bodyNode.zIndex = 100
    this.#shadow.zIndex = -1
    this.#shadow.active = false
    this.#shadow.addComponent(Shadow)
  }

  override init(data: CritterData): void {
    super.init(data)
    this.dir = data.getValue(ATT.net_dir, DIR.DIR_DOWN)
  }

  protected get cloth(): DressComp | null {
    return this.dressComps[ModelType.Cloth] ?? null
  }

  // ---- dressing ----

  /** Puts layers on and takes them off, after the attributes have changed. */
  notifyModelChange(): void {
    const data = this._critterData
    const worn: Partial<Record<ModelType, boolean>> = {
      [ModelType.Weapon]: data.getNumber(ATT.net_weapon) > 0,
      [ModelType.Wing]: data.getNumber(ATT.net_wing) > 0 && this.#showsWing(),
      [ModelType.Hat]: data.getNumber(ATT.net_hat) > 0 && this.#showsHair(),
      [ModelType.Mount_Down]: data.getNumber(ATT.net_mount_down) > 0,
      [ModelType.Mount_Up]: data.getNumber(ATT.net_mount_up) > 0,
    }
    for (const [layer, name] of layerNames) {
      if (worn[layer]) this.wear(layer, name)
      // the hair stays until the clothes that cover it are loaded
      else if (layer !== ModelType.Hat) this.#takeOff(layer)
    }
    this.#isCovered = !worn[ModelType.Hat]
    this.updateModel()
    this.#takeOffCoveredHair()
  }

  /**
   * Whether the figure's own hair is visible. Fashions and shapes include a head, unless plainer clothes are shown
   * instead. Figures that can't wear fashions, such as monsters, have no hair.
   */
  #showsHair(): boolean {
    const data = this._critterData
    const fashion = data.getValue<string | number>(ATT.net_fashion_cloth)
    if (fashion === undefined) return false
    const shape = data.getNumber(ATT.net_clothespresstransform_res)
    if (shape > 0 && data.getNumber(ATT.net_cloth) === shape) return false
    const [gender, job] = [data.getNumber(ATT.net_gender), data.getNumber(ATT.net_job)]
    const isKnown = DataManager.getData('FashionCfg', fashion) !== undefined
    return !isKnown || data.getNumber(ATT.net_cloth) !== fashionModel(fashion, gender, job)
  }

  protected wear(layer: ModelType, name: string): void {
    if (this.dressComps[layer]) return
    const dress = DressComp.create(this.bodyNode)
    dress.setName(name)
    dress.setColor(this.#color)
    dress.setGray(this.#isGray)
    dress.group = this.#layerGroup
    dress.isEager = this.type === CritterType.SELF
    dress.isOfMany = this.type === CritterType.PLAYER
    dress.isRoaming = this.type === CritterType.MONSTER
    dress.rank = () => this.#loadRank(layer)
    if (layer === ModelType.Cloth || layer === ModelType.Hat)
      dress.onSheet = isReady => {
        this.#setMissing(layer, !isReady)
        this.#takeOffCoveredHair()
      }
    dress.node.active = !this.#missingLayers.size
    this.dressComps[layer] = dress
    this.#ordered = -1
  }
  /** The urgency of a layer's sheet for standing, by `loadOrder`. */
  #loadRank(layer: ModelType): number {
    const { self } = GameAPI
    if (this.type === CritterType.SELF) return loadOrder.self
    const distance = self ? Math.hypot(self.node.x - this.node.x, self.node.y - this.node.y) : 0
    const rank = companyTypes.includes(this.type) ? loadOrder.company : loadOrder.sight
    return rank + distance + (laterBy[layer] ?? 0)
  }
  /** Takes the hair off, but only once the clothes that include a head are loaded. */
  #takeOffCoveredHair(): void {
    if (this.#isCovered && !this.cloth?.isChanging) this.#takeOff(ModelType.Hat)
  }
  /** Hides the whole figure until body and hair are loaded: otherwise it would be bald, or a floating sword. */
  #setMissing(layer: ModelType, isMissing: boolean): void {
    const wasWhole = !this.#missingLayers.size
    if (isMissing) this.#missingLayers.add(layer)
    else this.#missingLayers.delete(layer)
    const isWhole = !this.#missingLayers.size
    if (isWhole !== wasWhole) for (const dress of this.dressComps) if (dress) dress.node.active = isWhole
  }
  /** Whether the figure is visible, with all layers that it needs. */
  get isDressed(): boolean {
    return this.cloth !== null && !this.#missingLayers.size
  }
  #takeOff(layer: ModelType): void {
    this.dressComps[layer]?.dispose()
    this.dressComps[layer] = null
    this.#setMissing(layer, false)
  }

  #showsWing(): boolean {
    if (GameUtils.isFireMap()) return false
    const key = this.type === CritterType.SELF ? UserConst.shieldSelfEffect : UserConst.shieldWing
    return UserConfigManager.getConfigVal(key, 0) === 0
  }

  /** Loads the models of all layers for the current action. There are none for mounts, whose layers stay empty. */
  updateModel(): void {
    let isNew = false
    for (let layer = 0; layer < ModelType.Max; layer++) {
      const id = this.#modelOf(layer)
      if (id > 0 && this.dressComps[layer]?.updateModel(id, layer, this.actionType)) isNew = true
    }
    if (isNew) this.#layerGroup.choose()
    const height = this.cloth?.getModelHeight() ?? 0
    // a mount would carry the body, but without a model its height is 0
    const lift = this.dressComps[ModelType.Mount_Down]?.getModelHeight() ?? 0
    if (height === this._modelHeight && lift === this.bodyNode.y) return
    this._modelHeight = height
    this.#shadow.active = height > 0
    this.#shadow.scale = height / SHADOW_HEIGHT
    this.bodyNode.y = lift
    this.updateTitlePos()
  }

  /** The id of a layer's model. Hats aren't drawn on the map: their layer shows the hair instead. */
  #modelOf(layer: ModelType): number {
    const id = this._critterData.getNumber(ATT.net_cloth + layer)
    if (layer !== ModelType.Hat || id <= 0 || HAT_DEFAULT_RES.some(hair => hair === id)) return id
    return HAT_DEFAULT_RES[this._critterData.getNumber(ATT.net_gender) === 0 ? 0 : 1]
  }

  /** Moves the name plate above the head. */
  protected abstract updateTitlePos(): void

  // ---- drawing ----

  protected drawFrame(frame: number): void {
    const { dir, dressComps } = this
    const isOrdered = this.#ordered === this.actionType * 8 + dir
    if (isOrdered && frame === this.mCurrentFrame) return
    this.mCurrentFrame = frame
    if (!isOrdered) this.#order()
    for (let layer = 0; layer < ModelType.Max; layer++) dressComps[layer]?.updateFrame(frame, dir)
    if (this.type === CritterType.SELF || this.type === CritterType.PLAYER) this.#sway(frame)
  }

  /** Makes a walking figure lean from side to side. Only the shadow stays where it is. */
  #sway(frame: number): void {
    const { actionType, cloth, bodyNode } = this
    const isGoing = isStep(actionType)
    // Each foot carries the figure for half of the frames. Three positions are enough, since each change costs time in
    // a crowd.
    const side = isGoing && cloth ? Math.round(Math.cos((frame / cloth.frameCount) * 2 * Math.PI)) : 0
    // from the front, the same foot is on the other side of the screen; from the side, the figure doesn't lean
    const lean = side * LEAN * Math.cos((this.dir / 4) * Math.PI)
    if (lean === bodyNode.angle) return
    const sideways = HIP * Math.sin((lean * Math.PI) / 180)
    bodyNode.x = sideways * bodyNode.scaleX
    bodyNode.angle = lean
    this.#shadow.x = -sideways
    this.#shadow.angle = -lean
  }

  /** Sorts the layers by action and direction. */
  #order(): void {
    const { actionType, dir, mFrameOrder } = this
    this.#ordered = actionType * 8 + dir
    for (let slot = 0; slot < ModelType.Max; slot++) {
      const dress = this.dressComps[mFrameOrder ? mFrameOrder.getValue(actionType, dir, slot) : slot]
      if (dress) dress.node.zIndex = slot + LAYERS_Z
    }
    const wing = this.dressComps[ModelType.Wing]
    if (wing) wing.node.y = wingsUp[dir] ?? 0
    this.bodyNode.sortChildren()
  }

  /** Draws the body as it looks now on another node. `copies` are the layers of the last call, which are reused. */
  protected copyBody(target: Node, copies: (DressComp | null)[] = []): void {
    for (const [layer, dress] of this.dressComps.entries()) {
      if (layer >= ModelType.Max) continue
      if (!dress) {
        copies[layer]?.dispose()
        copies[layer] = null
        continue
      }
      const copy = copies[layer] ?? DressComp.create(target)
      copies[layer] = copy
      // otherwise it would load the picture again in full size
      copy.isOfMany = dress.isOfMany
      copy.node.zIndex = dress.node.zIndex
      copy.node.y = dress.node.y
      copy.updateModel(this.#modelOf(layer), layer, this.actionType)
      copy.updateFrame(this.mCurrentFrame, this.dir)
    }
    target.sortChildren()
  }

  /** Colours the body, for example "#ff0000"; an empty text restores its own colours. */
  setColors(color?: string | null): void {
    this.#color = color ? Number.parseInt(color.replace('#', ''), 16) : 0xffffff
    for (let layer = 0; layer < ModelType.Max; layer++) this.dressComps[layer]?.setColor(this.#color)
  }
  setGray(gray: boolean): void {
    this.#isGray = gray
    for (let layer = 0; layer < ModelType.Max; layer++) this.dressComps[layer]?.setGray(gray)
  }
  setMaterial(material: Tint | null): void {
    for (let layer = 0; layer < ModelType.Max; layer++) this.dressComps[layer]?.setSpriteMaterial(material)
  }

  /** Whether the body or its mount covers a point of the map. */
  protected coversPoint(px: number, py: number): boolean {
    const { bodyNode, dressComps, node } = this
    const x = (px - node.x) / bodyNode.scaleX
    const y = (py - node.y - bodyNode.y) / bodyNode.scaleY
    return Boolean(this.cloth?.hitTest(x, y) || dressComps[ModelType.Mount_Down]?.hitTest(x, y))
  }

  override dispose(): void {
    super.dispose()
    this.mFrameOrder = null
    for (const layer of this.dressComps.keys()) this.#takeOff(layer)
  }
}
