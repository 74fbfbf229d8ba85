import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { MyLog } from '../../core/MyLog'
import type { Picture } from '../../engine/assets'
import { Component, type ComponentClass } from '../../engine/Component'
import type { Disposer } from '../../engine/Emitter'
import { type ActionFrames, type Frame, type ModelFrames, PREVIEW } from '../../engine/frames'
import { Node } from '../../engine/Node'
import type { Tint } from '../../engine/Skin'
import { isSolid } from '../../engine/solid'
import { arrival } from '../arrival'
import { loadOrder } from '../loadOrder'
import { BinManager } from './BinManager'
import { ActionType, DIR, type ModelType } from './CritterConst'
import { usePatiently } from './ResourceManager'

/** The action whose frames replace those of a missing one. If that is missing too, the figure stands. */
const substitutes: Readonly<Partial<Record<ActionType, ActionType>>> = {
  [ActionType.WALK]: ActionType.RUN,
  [ActionType.RUN]: ActionType.WALK,
  [ActionType.FOLLOWER_RUN]: ActionType.RUN,
  [ActionType.YINCHANG]: ActionType.PREPARE,
  [ActionType.ATTACK1]: ActionType.ATTACK,
  [ActionType.ATTACK2]: ActionType.ATTACK,
  [ActionType.ATTACK4]: ActionType.ATTACK,
}

function framesOf(model: ModelFrames, action: ActionType): ActionFrames | null {
  const substitute = substitutes[action] ?? ActionType.Stand
  return model.actions[action] ?? model.actions[substitute] ?? model.actions[ActionType.Stand] ?? null
}

/** A sheet of frames that is loaded or loading, and that is kept until it is released. */
interface Held {
  picture: Picture | null
  /** Whether loading has failed, for now or for good, so that nobody should wait for it. */
  isMissing: boolean
  release: Disposer
}

/** The layers of a figure as a group, so that they change to an action at the same time. */
export interface LayerGroup {
  canShow(action: ActionType): boolean
  /** Makes each layer choose its frames again. */
  choose(): void
}

/** The rank of a sheet that is loaded at once, without waiting for others. */
const IMMEDIATELY = Number.NEGATIVE_INFINITY

/** A layer of a figure. It shows one frame of its model at a time. */
export class DressComp extends Component {
  static override readonly className: string = 'DressComp'

  /** Creates a layer on a node of its own. Without a parent the caller adds the node. */
  static create<T extends DressComp>(this: ComponentClass<T>, parent: Node | null = null): T {
    const node = new Node('dress')
    parent?.addChild(node)
    return node.addComponent(this)
  }

  protected model: ModelFrames | null = null
  /** The frames of the current action, whether they are loaded or not, and which action it is. */
  #action: ActionFrames | null = null
  #type = ActionType.Stand
  #frame = 0
  #dir = DIR.DIR_DOWN
  readonly #sheets = new Map<string, Held>()
  /** Whether sheets are being requested. Some arrive at once, but the frames are only chosen after the last request. */
  #isLoading = false
  /**
   * The frames that are shown, which are others while those of the current action load. Their sheet is null in tests
   * without a screen.
   */
  #source: ActionFrames | null = null
  #sheet: Picture | null = null
  /** The frames in the current direction. */
  #frames: readonly Frame[] = []
  #shown: Frame | null = null
  #color = 0xffffff
  #gray = false
  #material: Tint | null = null
  /** Whether the previous model is still shown, because the new one is loading. */
  isChanging = false
  /** The urgency of its sheet for standing, by `loadOrder`. */
  rank = (): number => loadOrder.effects
  /** The group to which the layer belongs; null for a single one. */
  group: LayerGroup | null = null
  /** Whether the sheets of all actions are loaded before they are needed. */
  isEager = false
  /** Whether the figure walks about and strikes by itself, as monsters do, so that it soon repeats what it does. */
  isRoaming = false
  /** Whether it belongs to one of many players, so that it may be drawn less finely. */
  isOfMany = false
  /**
   * Called with false while the layer waits for its sheet, and with true when it needn't wait any more: the sheet is
   * loaded, or can't be.
   */
  onSheet: ((isReady: boolean) => void) | null = null

  constructor(node: Node) {
    super(node)
    this.own(() => this.#release())
  }

  setName(name: string): void {
    this.node.name = name
  }

  /** Changes the model or action; true if that makes a difference, and the group has to choose its frames again. */
  updateModel(modelId: number | string, layer: ModelType, actionType: ActionType): boolean {
    return this.setModel(BinManager.getInstance().getModel(layer, modelId), actionType)
  }

  protected setModel(model: ModelFrames | null, actionType: ActionType): boolean {
    const action = model && framesOf(model, actionType)
    if (model === this.model && action === this.#action) return false
    const glow = this.model?.glow ?? false
    this.model = model
    this.#action = action
    this.#type = actionType
    if (glow !== (model?.glow ?? false)) this.#tint()
    this.#load()
    if (!this.group) this.choose()
    return true
  }

  /** Frames in each direction of the action. */
  get frameCount(): number {
    return this.#action?.dirs[0]?.length ?? 0
  }

  getModelHeight(): number {
    return this.model?.height ?? 0
  }

  updateFrame(frame: number, dir: DIR): void {
    if (frame === this.#frame && dir === this.#dir) return
    this.#frame = frame
    if (dir !== this.#dir) {
      this.#dir = dir
      this.#face()
    }
    this.#draw()
  }

  /** Shows the layer again. It is also called when the layer appears on a screen. */
  redraw(): void {
    this.#tint()
    this.#load()
    this.#reportSheet()
  }

  /** Loads the sheets that the layer may show, beginning with the small ones for standing and running. */
  #load(): void {
    if (!this.node.skin) return
    this.#isLoading = true
    for (const [sheet, addedRank] of this.#wantedSheets)
      if (!this.#sheets.has(sheet)) this.#loadSheet(sheet, addedRank)
    this.#isLoading = false
  }

  /** The sheets that the layer may show, each with what is added to the layer's rank. */
  get #wantedSheets(): Map<string, number> {
    const { model } = this
    const wanted = new Map<string, number>()
    if (!model) return wanted
    const add = (action: ActionFrames | null | undefined, addedRank: number) => {
      if (action && !wanted.has(action.sheet)) wanted.set(action.sheet, addedRank)
    }
    if (!this.canShow(ActionType.Stand)) add(this.#preview, IMMEDIATELY)
    add(model.actions[ActionType.Stand], 0)
    const { walking, acting } = loadOrder
    const substitute = substitutes[this.#type] ?? ActionType.Stand
    const isWalking = [this.#type, substitute].includes(ActionType.RUN)
    if (this.isEager || this.isRoaming || isWalking) add(framesOf(model, ActionType.RUN), walking)
    // the substitute is shown until the frames of the action are loaded
    add(framesOf(model, substitute), acting)
    add(this.#action, acting)
    if (this.isEager)
      for (const [type, action] of Object.entries(model.actions))
        if (Number(type) !== PREVIEW) add(action, acting)
    return wanted
  }

  /** The small first picture of all figures but the player's own, which is shown until their sheets are loaded. */
  get #preview(): ActionFrames | null {
    return (this.group && !this.isEager && this.model?.actions[PREVIEW]) || null
  }

  /** Releases sheets that are neither needed nor shown. */
  #releaseUnneeded(): void {
    // fights have dozens of effects with one sheet each, for which the search isn't worth its time
    if (this.model && this.node.skin && this.#sheets.size < 2) return
    const wanted = this.#wantedSheets
    const shown = this.#sheet ? this.#source?.sheet : undefined
    for (const [sheet, { picture, release }] of this.#sheets) {
      if (wanted.has(sheet) || sheet === shown) continue
      // a blow is so short that its sheet might never get its turn during one
      if (this.isRoaming && !picture) continue
      release()
      this.#sheets.delete(sheet)
    }
  }

  #loadSheet(sheet: string, addedRank: number): void {
    const held: Held = { picture: null, isMissing: false, release: () => {} }
    this.#sheets.set(sheet, held)
    const isPreview = addedRank === IMMEDIATELY
    const load = () =>
      usePatiently(
        RemoveLoadUtils.root + sheet,
        picture => {
          held.picture = picture
          this.#reportSheet()
        },
        error => {
          MyLog.error('a figure stays unseen', error)
          held.isMissing = true
          this.#reportSheet()
        },
        isPreview ? { isUrgent: true } : { isOfMany: this.isOfMany, rank: () => this.rank() + addedRank },
      )
    const isOwnForStanding = this.isEager && addedRank === 0
    held.release = isPreview || isOwnForStanding ? load() : arrival.after(load)
  }

  /** Reports that a sheet has been loaded or has failed. */
  #reportSheet(): void {
    if (!this.#isLoading) (this.group ?? this).choose()
  }

  /** Whether the pictures of an action are loaded, or never will be. */
  canShow(type: ActionType): boolean {
    const action = this.model && framesOf(this.model, type)
    if (!action || !this.node.skin) return true
    const held = this.#sheets.get(action.sheet)
    return held !== undefined && (held.picture !== null || held.isMissing)
  }

  /** The frames that can be shown now: those of the action, else of its substitute, else of standing. */
  get #showable(): ActionFrames | null {
    const { model } = this
    if (!model || !this.node.skin) return this.#action
    const types = [this.#type, substitutes[this.#type] ?? ActionType.Stand]
    const shown = types.find(type => this.canShow(type) && (this.group?.canShow(type) ?? true))
    return framesOf(model, shown ?? ActionType.Stand)
  }

  /** Chooses the frames and their sheet, from what is loaded. */
  choose(): void {
    const sheetOf = (action: ActionFrames | null) =>
      (action && this.#sheets.get(action.sheet)?.picture) ?? null
    const previous = this.#source
    this.#source = this.#showable
    this.#sheet = sheetOf(this.#source)
    this.isChanging = false
    if (this.node.skin && !this.#sheet && this.model) {
      const preview = this.#preview
      // Old clothes stay until the new ones are loaded. The preview isn't old: it belongs to the new ones.
      this.isChanging = previous !== preview && sheetOf(previous) !== null
      if (!this.isChanging && preview) this.#source = preview
      else if (this.isChanging) this.#source = previous
      this.#sheet = sheetOf(this.#source)
    }
    this.#releaseUnneeded()
    this.#face()
    this.#draw()
    const held = this.node.skin && this.#source && this.#sheets.get(this.#source.sheet)
    if (held) this.onSheet?.(held.picture !== null || held.isMissing)
  }

  #face(): void {
    const dirs = this.#source?.dirs
    this.#frames = dirs?.[this.#dir] ?? dirs?.[0] ?? []
  }

  #draw(): void {
    const frame = this.#frames[this.#frame % this.#frames.length]
    this.#shown = frame?.w ? frame : null
    const sheet = this.#shown && this.#sheet
    this.node.skin?.showFrame(sheet, sheet && this.#shown)
  }

  /** Whether the current frame covers a point, measured from the model's feet with y pointing up. */
  hitTest(x: number, y: number): boolean {
    const frame = this.#shown
    if (!frame || (this.node.skin && !this.#sheet)) return false
    const { zoom = 1 } = frame
    const [right, down] = [x / zoom - frame.dx, -y / zoom - frame.dy]
    if (right < 0 || down < 0 || right >= frame.w || down >= frame.h) return false
    const left = frame.flip ? frame.w - right : right
    return !this.#sheet || isSolid(this.#sheet, frame.x + left, frame.y + down)
  }

  setColor(color: number): void {
    this.#color = color
    this.#tint()
  }
  setGray(gray: boolean): void {
    this.#gray = gray
    this.#tint()
  }
  /** Sets a tint that overrides colour and grey, as for a touched or petrified figure. */
  setSpriteMaterial(material: Tint | null): void {
    this.#material = material
    this.#tint()
  }

  #tint(): void {
    const glow = this.model?.glow ?? false
    this.node.skin?.tint({ color: this.#color, gray: this.#gray, glow, ...this.#material })
  }

  #release(): void {
    for (const { release } of this.#sheets.values()) release()
    this.#sheets.clear()
    this.#sheet = this.#shown = null
  }

  dispose(): void {
    this.node.destroy()
  }
}
