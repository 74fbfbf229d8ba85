import { ATT } from '../../config/ATT'
import { PK_RELATION } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { LinkList } from '../../core/LinkList'
import { MyLog } from '../../core/MyLog'
import type { ComponentClass } from '../../engine/Component'
import { faults, guard } from '../../engine/faults'
import { Node } from '../../engine/Node'
import { MapScene } from '../map/MapScene'
import { makeRoom } from '../plates/crowd'
import { Character } from './Character'
import { COVERED_OPACITY, Critter } from './Critter'
import type { CritterBase } from './CritterBase'
import { CritterType } from './CritterConst'
import type { CritterData } from './CritterData'
import { CritterUtils } from './CritterUtils'
import type { EffectComp } from './EffectComp'
import { Follower } from './Follower'
import { Item } from './Item'
import { Monster } from './Monster'
import { Pet } from './Pet'
import { band, type Shape, sector } from './shapes'
import { Trap } from './Trap'

/** A running effect of a skill. */
export interface SkillEffect {
  readonly hasBegun: boolean
  onFrame(dt: number): void
  isEnd(): boolean
  dispose(): void
}

/**
 * Frames between two additions or removals of skill effects. Each time all figures have to be prepared for the screen
 * again, which in a large fight would happen in every frame.
 */
const EFFECTS_EVERY = 3

/** Cells from the player beyond which a townsperson is only drawn if he is on the screen, as at the edge of a map. */
const NPC_SIGHT = 20
/** How many times taller than the player a monster must be to cover him. */
const LARGER = 1.3
/** The share of the player's figure that others may cover before he is drawn in front of them. */
const HIDDEN = 0.5
/** Frames between two sortings of the figures by depth. */
const SORT_EVERY = 4
/** Seconds between two searches for free places for the name plates, and for figures that cover the player. */
const ROOM_EVERY = 0.2
/**
 * The most seconds by which the figures move on at once. A longer frame has several moves: after each the player can
 * decide anew, and leaves marked ground in time.
 */
const LONGEST_MOVE = 0.25
/** Figures of a crowd that become active per frame, so that the picture doesn't freeze when it appears. */
const ARRIVALS_A_FRAME = 12

const classes: Partial<Record<CritterType, ComponentClass<CritterBase>>> = {
  [CritterType.MONSTER]: Monster,
  [CritterType.MONNPC]: Monster,
  [CritterType.ITEM]: Item,
  [CritterType.SELF]: Character,
  [CritterType.PET]: Pet,
  [CritterType.FOLLOWER]: Follower,
  [CritterType.TRAP]: Trap,
}

/**
 * The area to search for figures: `range` cells around a cell, or around the player if there is none. A cell in column
 * or row 0 counts as none.
 */
interface Around {
  x?: number
  y?: number
  range?: number
  withDead?: boolean
}

/** All figures and running effects on the current map. */
export class CritterManager {
  static #instance: CritterManager | null = null
  static get instance(): CritterManager {
    return (CritterManager.#instance ??= new CritterManager())
  }
  static destoryInstance(): void {
    CritterManager.#instance?.destroy()
  }
  destroy(): void {
    this.clean()
    CritterManager.#instance = null
  }

  /** All figures from back to front, in the order in which they are drawn. */
  readonly critterArr: CritterBase[] = []
  readonly critterMap = new Map<string, CritterBase>()
  readonly mCritterDataMap = new Map<string, CritterData>()
  playerCritter: Character | null = null
  mParentNode: Node | null = null
  mHeadParentNode: Node | null = null

  readonly mSkillEffects = new LinkList<SkillEffect>()
  /** Effects that belong to a place on the map and not to a figure, such as flames. */
  readonly mMapEffects: EffectComp[] = []

  /** Figures in sight that haven't been created yet, with the function that creates each. */
  readonly #pending = new Map<string, () => void>()

  #frames = 0
  /** Seconds until the name plates are arranged again. */
  #arrangesIn = 0
  /** The opacity with which the player is drawn in front of figures that cover him. */
  #playerOpacity = 0
  /** Frames since the figures were last sorted by depth. */
  sortFrameIndex = 0
  /** Whether the figures have to be sorted in this frame. */
  sortDirty = false
  /** Whether the figures are being updated; until the end figures are only noted for removal. */
  isForeachLock = false
  readonly wait2DeleteIds: string[] = []

  attach(entityLayer: Node, plateLayer: Node): void {
    this.mParentNode = entityLayer
    this.mHeadParentNode = plateLayer
    for (const critter of this.critterArr) critter.attach(entityLayer, plateLayer)
  }

  // ---- adding and removing ----

  /** Adds a crowd: the first figures now, the others in the next frames, or as soon as somebody needs them. */
  bring(crowd: Iterable<readonly [id: string, create: () => void]>): void {
    let count = 0
    for (const [id, create] of crowd) {
      // an older message about the same figure is outdated
      this.#pending.delete(id)
      if (++count > ARRIVALS_A_FRAME && !this.critterMap.has(id)) this.#pending.set(id, create)
      else guard(create)
    }
  }
  /** Whether some figures in sight haven't been created yet. */
  get isFilling(): boolean {
    return this.#pending.size > 0
  }
  #bringNow(id: string): void {
    const create = this.#pending.get(id)
    if (create && this.#pending.delete(id)) guard(create)
  }
  #bringSome(): void {
    let count = 0
    for (const id of this.#pending.keys()) {
      if (++count > ARRIVALS_A_FRAME) return
      this.#bringNow(id)
    }
  }

  /** Creates a figure, unless it exists. The caller states the class that belongs to the type in `data`. */
  addCritter<C extends CritterBase = Critter>(id: string, data: CritterData): C {
    const known = this.critterMap.get(id)
    if (known) return known as C
    const type: CritterType = data.getNumber(ATT.net_type)
    const critter = new Node(`${id}_t${type}`).addComponent(classes[type] ?? Critter)
    critter.leave = () => this.removeCritter(id)
    critter.init(data)
    this.critterMap.set(id, critter)
    this.mCritterDataMap.set(id, data)
    this.critterArr.push(critter)
    if (critter instanceof Character) this.playerCritter = critter
    // townspeople appear once the player is near
    if (type === CritterType.NPC) critter.setLogicPos(data.getNumber(ATT.net_x), data.getNumber(ATT.net_y))
    else this.#attachToLayers(critter)
    return critter as CritterBase as C
  }

  #attachToLayers(critter: CritterBase): void {
    if (this.mParentNode && this.mHeadParentNode) critter.attach(this.mParentNode, this.mHeadParentNode)
  }

  removeCritter(id: string): void {
    this.#pending.delete(id)
    const critter = this.critterMap.get(id)
    if (!critter) return
    if (this.isForeachLock) {
      this.wait2DeleteIds.push(id)
      return
    }
    if (id === GameAPI.selfId) MyLog.log('移除自己')
    this.critterMap.delete(id)
    this.mCritterDataMap.delete(id)
    this.critterArr.splice(this.critterArr.indexOf(critter), 1)
    if (critter === this.playerCritter) this.playerCritter = null
    if (critter === GameAPI.selfPet) GameAPI.selfPet = null
    guard(() => critter.dispose())
  }

  /** Removes all items from the ground. */
  removeAllItems(): void {
    if (GameUtils.isRestart) return
    this.#removeAll(data => data.getNumber(ATT.net_type) === CritterType.ITEM)
  }
  /** Removes all figures but the player and those of the type `keep`, and all effects. */
  removeAllCritter(keep?: CritterType): void {
    if (GameUtils.isRestart) return
    this.#pending.clear()
    this.#removeAll(
      data => data.getNumber(ATT.net_type) !== keep && data.getString(ATT.net_chrId) !== GameAPI.selfId,
    )
    this.removeAllEffects()
    this.removeSkills()
  }
  /** Removes all figures, also the player's. */
  removeAllCritters(): void {
    this.#pending.clear()
    this.#removeAll(() => true)
    GameAPI.self = null
  }
  #removeAll(isRemoved: (data: CritterData) => boolean): void {
    for (const [id, data] of [...this.mCritterDataMap]) if (isRemoved(data)) this.removeCritter(id)
  }

  /** Removes everything at the end of the map's scene. */
  clean(): void {
    if (GameUtils.isRestart) return
    this.removeAllEffects()
    this.removeSkills()
    this.removeAllCritters()
  }

  // ---- each frame ----

  onFrame(dt: number): void {
    Critter.newFrame()
    if (this.#pending.size) this.#bringSome()
    const moves = Math.max(1, Math.ceil(dt / LONGEST_MOVE))
    for (let i = 0; i < moves; i++) this.#moveFigures(dt / moves)

    this.#frames++
    if (this.mSkillEffects.size()) this.mSkillEffects.forEachAndDel(effect => this.#playSkill(effect, dt))
    // backwards, because an effect may remove itself in its last frame
    for (let i = this.mMapEffects.length - 1; i >= 0; i--) guard(() => this.mMapEffects[i]?.onFrame(dt))

    this.#arrangesIn -= dt
    if (this.playerCritter && this.#arrangesIn <= 0) {
      this.#arrangesIn = ROOM_EVERY
      makeRoom(this.critterArr, this.playerCritter)
      this.#playerOpacity = this.#opacityInFront(this.playerCritter)
    }
    this.playerCritter?.showThrough(this.#playerOpacity)

    if (!this.sortDirty && ++this.sortFrameIndex < SORT_EVERY) return
    this.sortDirty = false
    this.sortFrameIndex = 0
    if (this.mParentNode) CritterUtils.setChildrenNodeSortByZIndex(this.mParentNode)
    if (this.mHeadParentNode) CritterUtils.setChildrenNodeSortByZIndex(this.mHeadParentNode)
    this.critterArr.sort(CritterUtils.sortNodeByZIndex)
  }

  #moveFigures(dt: number): void {
    this.isForeachLock = true
    for (let i = 0, n = this.critterArr.length; i < n; i++) {
      const critter = this.critterArr[i]
      try {
        if (critter && this.#isInSight(critter)) critter.onFrame(dt)
      } catch (error) {
        faults.report(error)
      }
    }
    this.isForeachLock = false
    if (this.wait2DeleteIds.length) for (const id of this.wait2DeleteIds.splice(0)) this.removeCritter(id)
  }

  /**
   * The opacity with which the player is drawn over what covers him: 255 in a crowd, half behind something large, and 0
   * if nothing does.
   */
  #opacityInFront(player: Critter): number {
    if (this.#isInCrowd(player)) return 255
    return this.#isCovered(player) ? COVERED_OPACITY : 0
  }

  /**
   * Whether people in front of the player cover too much of him. Those who are nearer cover more of him. With their
   * wings people are as wide as tall.
   */
  #isInCrowd({ node: { x, zIndex }, _modelHeight: height }: Critter): boolean {
    let hidden = 0
    for (const other of this.critterArr) {
      if (other.type !== CritterType.PLAYER) continue
      // the depth is the distance from the upper edge of the map, so those in front are lower on the screen
      const below = (other.node.zIndex - zIndex) / height
      const beside = Math.abs(other.node.x - x) / height
      if (below < 0 || below >= 1 || beside >= 1 || other.isDead()) continue
      if (other.node.active && (other as Critter).bodyNode.active) hidden += (1 - below) * (1 - beside)
      if (hidden > HIDDEN) return true
    }
    return false
  }

  /** Whether a much larger monster or a large effect covers the player. */
  #isCovered({ node: { x, zIndex }, _modelHeight: height }: Critter): boolean {
    // up to one of the player's heights to the side, and one and a half in front of him
    const covers = ({ node }: { readonly node: Node }) =>
      Math.abs(node.x - x) < height && node.zIndex >= zIndex && node.zIndex < zIndex + 1.5 * height
    return (
      this.mMapEffects.some(covers) ||
      this.critterArr.some(
        other =>
          other.type === CritterType.MONSTER &&
          other._modelHeight * (other as Critter).bodyNode.scaleY > LARGER * height &&
          !other.isDead() &&
          covers(other),
      )
    )
  }

  /** Whether a figure is updated. Townspeople far from the player are hidden and aren't. */
  #isInSight(critter: CritterBase): boolean {
    if (critter.type !== CritterType.NPC) return true
    const player = this.playerCritter
    const isNear =
      player !== null &&
      ((Math.abs(critter.logicX - player.logicX) < NPC_SIGHT &&
        Math.abs(critter.logicY - player.logicY) < NPC_SIGHT) ||
        MapScene.instance?.shows(critter.node) === true)
    if (critter.isAttached()) critter.node.active = isNear
    else if (isNear) this.#attachToLayers(critter)
    return isNear
  }

  /** Updates a skill's effect; false once it is over or has failed. */
  #playSkill(effect: SkillEffect, dt: number): boolean {
    const mayBeginOrEnd = this.#frames % EFFECTS_EVERY === 0
    if (!mayBeginOrEnd && !effect.hasBegun) return true
    try {
      effect.onFrame(dt)
      if (!mayBeginOrEnd || !effect.isEnd()) return true
    } catch (error) {
      faults.report(error)
    }
    guard(() => effect.dispose())
    return false
  }

  // ---- effects ----

  addEffect(effect: EffectComp): void {
    this.mParentNode?.addChild(effect.node)
    this.mMapEffects.push(effect)
    this.sortDirty = true
  }
  removeEffect(effect: EffectComp): void {
    const i = this.mMapEffects.indexOf(effect)
    if (i >= 0) this.mMapEffects.splice(i, 1)
    effect.dispose()
  }
  removeAllEffects(): void {
    for (const effect of this.mMapEffects.splice(0)) effect.dispose()
  }

  addSkillEffect(effect: SkillEffect): void {
    this.mSkillEffects.push(effect)
  }
  removeSkills(): void {
    this.mSkillEffects.forEachAndDel(effect => {
      guard(() => effect.dispose())
      return false
    })
  }

  // ---- searches; the caller states the class that belongs to the type ----

  /** The figure with an id. One of a crowd that hasn't been created yet is created now. */
  getCritter<C extends CritterBase = Critter>(id: string): C | null {
    if (this.#pending.size) this.#bringNow(id)
    return (this.critterMap.get(id) ?? null) as C | null
  }
  /** The same as `getCritter`, for code that also handles items and traps: these lack the methods of `Critter`. */
  getCritterBase<C extends CritterBase = CritterBase>(id: string): C | null {
    return this.getCritter<C>(id)
  }

  #find<C extends CritterBase>(kind: CritterType, fits: (critter: CritterBase) => boolean): C[] {
    const isWanted = (c: CritterBase) => (kind === CritterType.NONE || c.type === kind) && fits(c)
    return this.critterArr.filter(isWanted) as C[]
  }

  /** All figures of a type, including dead ones, which may be revived. */
  getCritterByType<C extends CritterBase = Critter>(kind: CritterType): C[] {
    return this.critterArr.filter(c => c.type === kind) as C[]
  }

  /** Figures on a cell. Dead monsters are left out, but not dead players. */
  getCritterAtPos<C extends CritterBase = Critter>(x: number, y: number, kind: CritterType): C[] {
    return this.#find(kind, c => c.logicX === x && c.logicY === y && !isDeadMonster(c))
  }

  /**
   * Figures around a cell, or else around the player. Without a cell, the whole map is searched if `range` is 0, and
   * always for drops.
   */
  getAroundCritters<C extends CritterBase = Critter>(
    kind: CritterType,
    { x, y, range = 10, withDead = false }: Around = {},
  ): C[] {
    const cell = x && y ? { logicX: x, logicY: y } : null
    const isEverywhere = !cell && (range === 0 || kind === CritterType.ITEM)
    const center = cell ?? GameAPI.self
    return this.#find(kind, c => (withDead || !c.isDead()) && (isEverywhere || isWithin(c, center, range)))
  }

  /** Figures around the player that fit, including dead ones. Here a `range` of 0 finds none. */
  getNearCritters<C extends CritterBase = Critter>(fits: (critter: C) => boolean, range = 10): C[] {
    if (range === 0) return []
    return this.#find(CritterType.NONE, c => isWithin(c, GameAPI.self, range) && fits(c as C))
  }

  /** Figures within 45 degrees of a direction, up to `range` cells away. */
  getSectorCritters<C extends CritterBase = Critter>(
    kind: CritterType,
    x: number,
    y: number,
    range: number,
    dir: number,
  ): C[] {
    return this.#inShape(kind, x, y, sector(range, dir))
  }

  /** Figures in a band along a direction. */
  getRectangeCritters<C extends CritterBase = Critter>(
    kind: CritterType,
    x: number,
    y: number,
    length: number,
    width: number,
    dir: number,
  ): C[] {
    return this.#inShape(kind, x, y, band(length, width, dir))
  }

  /** Figures in a shape around a cell, without summoned creatures and dead monsters. */
  #inShape<C extends CritterBase>(kind: CritterType, x: number, y: number, shape: Shape): C[] {
    return this.#find(kind, c => {
      if (c.type === CritterType.MONSTER && c.getData().getString(ATT.net_owner_id)) return false
      return !isDeadMonster(c) && shape(c.logicX - x, c.logicY - y)
    })
  }

  /**
   * The figure that a tap is meant for. Townspeople come first, then the figure furthest back. Players who can't be
   * attacked come last, so that they don't cover others.
   */
  getTouchCritter<C extends CritterBase = Critter>(px: number, py: number): C | null {
    const touched = this.critterArr.filter(c => c.isTouched(px, py))
    const isPeaceful = (c: CritterBase) =>
      c.type === CritterType.PLAYER && c.getAttValue(ATT.net_pk_relation) !== PK_RELATION.ENEMY
    const target =
      touched.find(c => c.type === CritterType.NPC) ?? touched.find(c => !isPeaceful(c)) ?? touched[0]
    return (target ?? null) as C | null
  }
}

const isDeadMonster = (c: CritterBase): boolean => c.type === CritterType.MONSTER && c.isDead()

function isWithin(
  c: CritterBase,
  center: { readonly logicX: number; readonly logicY: number } | null,
  range: number,
): boolean {
  return (
    center !== null &&
    Math.abs(c.logicX - center.logicX) <= range &&
    Math.abs(c.logicY - center.logicY) <= range
  )
}
