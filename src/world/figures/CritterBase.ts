import { ATT } from '../../config/ATT'
import { Component } from '../../engine/Component'
import type { Node } from '../../engine/Node'
import { selfControl } from '../../needs/selfControl'
import type { HeadBase } from '../plates/HeadBase'
import { CritterType } from './CritterConst'
import { CritterData } from './CritterData'
import type { Point } from './CritterUtils'

/** The base of everything on the map: a cell, its attributes, and a node in the map's layers. */
export class CritterBase extends Component {
  static override readonly className: string = 'CritterBase'

  id = ''
  /** Another name of `id`. */
  _critterId = ''
  type = CritterType.NONE
  /** The current cell. */
  logicX = 0
  logicY = 0
  _critterData: CritterData = new CritterData()
  /** The name plate. */
  mHead: HeadBase | null = null
  mHeadParentNode: Node | null = null
  _modelHeight = 0
  _isSelected = false
  _isMouseOver = false
  /** The entity's buffs by id; the combat room adds and removes them. */
  readonly buffData = new Map<string, unknown>()

  /** Removes the entity from the map; set by the `CritterManager`. */
  leave: () => void = () => {}

  /** Another name of `logicX`. */
  get _cellPosX(): number {
    return this.logicX
  }
  /** Another name of `logicY`. */
  get _cellPosY(): number {
    return this.logicY
  }

  /** Sets the attributes. The object isn't copied: whoever created the entity may go on changing it. */
  init(data: CritterData): void {
    this._critterData = data
    this.type = data.getNumber(ATT.net_type)
    this.id = this._critterId = data.getString(ATT.net_chrId)
  }

  /** Adds the entity to the map's layers. From now on it is active. */
  attach(entityLayer: Node, plateLayer: Node): void {
    this.mHeadParentNode = plateLayer
    entityLayer.addChild(this.node)
  }

  /** Whether the entity is in the layers of the map, and so can be seen and can act. */
  isAttached(): boolean {
    return this.node.parent !== null
  }

  getData(): CritterData {
    return this._critterData
  }
  getAttValue<T = unknown>(att: ATT): T | undefined
  getAttValue<T>(att: ATT, fallback: T): T
  getAttValue(att: ATT, fallback?: unknown): unknown {
    return this._critterData.getValue(att, fallback)
  }
  setAttValue(att: ATT, value: unknown): void {
    this._critterData.setValue(att, value)
  }

  isDead(): boolean {
    return this._critterData.getBoolen(ATT.net_dead)
  }

  getModelHeight(): number {
    return this._modelHeight
  }

  /** Puts the entity on a cell; with `onlyCell` the picture stays where it is. */
  setLogicPos(x: number, y: number, _options?: { onlyCell?: boolean }): void {
    this.logicX = x
    this.logicY = y
  }
  getLogicPos(): Point {
    return { x: this.logicX, y: this.logicY }
  }

  /** Makes the entity the player's target, as a tap on it does. */
  doMouseClick(): void {
    selfControl.doCritterClick(this)
  }

  /** Whether a tap at a point of the map hits the entity. */
  isTouched(_px: number, _py: number): boolean {
    return false
  }

  onFrame(_dt: number): void {}

  /** Releases everything but the node, which subclasses destroy. */
  dispose(): void {
    this.buffData.clear()
    this.mHeadParentNode = null
  }
}
