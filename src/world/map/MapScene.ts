import { cameraScale, UserConst, userDefaults } from '../../config/UserConst'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MyLog } from '../../core/MyLog'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { Component } from '../../engine/Component'
import { Camera } from '../../engine/canvas/Camera'
import { loop } from '../../engine/loop'
import { Node } from '../../engine/Node'
import { stage } from '../../engine/page/stage'
import { tween } from '../../engine/tween'
import { CritterType } from '../figures/CritterConst'
import { AStar } from './AStar'
import type { Occupant } from './MapGrid'
import { MapLayer } from './MapLayer'

/** The player's figure, as far as the scene uses it. */
interface Traveller {
  readonly node: Node
  onMoveUpdate: (() => void) | null
  forceChangeAreaId(area: number): void
  cancelMoving(): void
  doStand(): void
  recorrectPos(dir: number, x: number, y: number): void
}

/** The figures on the map, as far as the scene uses them. */
export interface Inhabitants {
  readonly playerCritter: Traveller | null
  readonly critterArr: readonly Occupant[]
  attach(critterNode: Node, headNode: Node): void
  onFrame(dt: number): void
  /** Removes all figures but the player and those of one type. */
  removeAllCritter(except?: CritterType): void
  destroy(): void
}

/** The size of a figure with its name plate, in map pixels. */
const FIGURE = 150

/** The most seconds of a frame that the figures catch up on, for example after the page was asleep. */
const LONGEST_DELAY = 1

/** The scene of the map, on the root node of its canvas: the layers, the camera on the player, the change of maps. */
export class MapScene extends Component {
  static override readonly className: string = 'MapScene'
  static instance: MapScene | null = null
  /** Returns the figures on the map, or null if there are none yet. The `CritterManager` sets this function. */
  static inhabitants: () => Inhabitants | null = () => null

  mapLayer: MapLayer | null = null
  /** The player's position when the camera was last moved to him. */
  lastFocusX = 0
  lastFocusY = 0

  // the layers, from back to front
  readonly mapNode = new Node('mapNode')
  readonly mapEffectNode = new Node('mapEffectNode')
  readonly critterNode = new Node('critterNode')
  readonly headNode = new Node('headNode')
  readonly topNode = new Node('topNode')

  /** The factor by which the visible part of the map is larger than the screen. */
  #view = 1
  /** The position of the camera while nothing shakes it. */
  readonly #focus = { x: 0, y: 0 }
  /** The pixels by which each running shake moves the camera at the moment. */
  readonly #shakes = new Set<{ x: number; y: number }>()
  #enteredMap = ''
  /** The cell on which the player arrives, and his direction there. */
  #arrival = { x: 0, y: 0, dir: 0 }
  #arrivalTimer = 0

  get sceneCamera(): Camera | null {
    return this.node.find('camera')?.getComponent(Camera) ?? null
  }

  override onLoad(): void {
    for (const layer of [this.mapNode, this.mapEffectNode, this.critterNode, this.headNode, this.topNode])
      this.node.addChild(layer)
  }

  override start(): void {
    MapScene.instance = this
    const zoom = () =>
      this.changeMapScale(
        cameraScale(UserConfigManager.getConfigVal(UserConst.sceneZoom, userDefaults.sceneZoom)),
      )
    this.own(stage.onResize(zoom))
    zoom()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.SHAKE_MAP, this.shakeScreen, this)
    events.addEvent(EventType.MAP_SCALE, this.changeMapScale, this)
    MapScene.inhabitants()?.attach(this.critterNode, this.headNode)
  }

  override update(dt: number): void {
    const layer = this.mapLayer
    if (!layer) return
    const inhabitants = MapScene.inhabitants()
    if (inhabitants) {
      // the time that has really passed: on a slow device the figures would otherwise fall behind the server
      inhabitants.onFrame(Math.min(loop.passed, LONGEST_DELAY))
      layer.markCritters(inhabitants.critterArr)
    }
    layer.onFrame(dt)
    if (this.#shakes.size) this.#aim()
    // otherwise the camera only moves with the player, whose steps call this themselves (`onMoveUpdate`)
    if (layer.needForceRender) this.refreshCameraPos()
  }

  override onDestroy(): void {
    TimeManager.clearTimer(this.#arrivalTimer)
    this.mapLayer?.dispose()
    this.mapLayer = null
    MapScene.inhabitants()?.destroy()
    if (MapScene.instance === this) MapScene.instance = null
  }

  // ---- the camera ----

  /** Moves the camera to the player, but not beyond the edge of the map. */
  refreshCameraPos(): void {
    const layer = this.mapLayer
    const player = MapScene.inhabitants()?.playerCritter
    if (!layer?.isLoaded || !player) return
    const { x: px, y: py } = player.node
    if (!layer.needForceRender && px === this.lastFocusX && py === this.lastFocusY) return
    this.lastFocusX = px
    this.lastFocusY = py
    const { width, height } = ConfigAPI.curViewSize
    this.#focus.x = Math.floor(keepOnMap(px, width * this.#view, layer.imageWidth))
    this.#focus.y = Math.floor(-keepOnMap(Math.abs(py), height * this.#view, layer.imageHeight))
    this.#aim()
    layer.render(this.#focus.x, this.#focus.y, this.#view)
  }

  /** Whether a figure at a node's position would be on the screen, at least with an arm or its name. */
  shows({ x, y }: Node): boolean {
    const { width, height } = ConfigAPI.curViewSize
    return (
      Math.abs(x - this.#focus.x) < (width * this.#view) / 2 + FIGURE &&
      Math.abs(y - this.#focus.y) < (height * this.#view) / 2 + FIGURE
    )
  }

  getCameraPos(): { x: number; y: number } {
    const node = this.sceneCamera?.node
    return { x: node?.x ?? 0, y: node?.y ?? 0 }
  }

  /** Changes how much of the map is visible: 0.5 shows half of the usual width, 1.5 one and a half times of it. */
  changeMapScale(factor: number): void {
    this.#view = factor
    const camera = this.sceneCamera
    if (camera) camera.orthoHeight = (stage.height * factor) / 2
    if (!this.mapLayer) return
    this.mapLayer.needForceRender = true
    this.refreshCameraPos()
  }

  /** Shakes the picture after `delay` ms, around the camera's position, which may change meanwhile. */
  shakeScreen(delay = 0, times = 3): void {
    if (ConfigAPI.isInBackground) return
    if (UserConfigManager.getConfigVal(UserConst.showShake, userDefaults.showShake) !== 1) return
    const shake = { x: 0, y: 0 }
    this.#shakes.add(shake)
    tween(shake)
      .delay(delay / 1000)
      .repeat(times, t => t.by(0.05, { x: 3, y: -3 }).by(0.05, { x: -3, y: 3 }))
      .call(() => {
        this.#shakes.delete(shake)
        this.#aim()
      })
      .start()
  }

  #aim(): void {
    let { x, y } = this.#focus
    for (const shake of this.#shakes) {
      x += shake.x
      y += shake.y
    }
    this.sceneCamera?.node.setPosition(x, y)
  }

  // ---- from map to map ----

  /**
   * Shows another map, or the same one again, with the player on a cell. Returns whether its cells were loaded already.
   * In any case `MAP_LOADED` follows later.
   */
  changeMap(mapId: string, res: string, x: number, y: number, dir: number): boolean {
    this.#arrival = { x, y, dir }
    TimeManager.clearTimer(this.#arrivalTimer)
    const isSame = mapId === this.#enteredMap
    const inhabitants = MapScene.inhabitants()
    // otherwise the old walk would continue while the map loads, and its steps be sent for the new one
    inhabitants?.playerCritter?.cancelMoving()
    inhabitants?.playerCritter?.doStand()
    inhabitants?.removeAllCritter(isSame ? CritterType.NPC : undefined)
    const sameLayer = this.mapLayer?.mapRes === res ? this.mapLayer : null
    if (!sameLayer) this.#load(mapId, res)
    else if (isSame) sameLayer.resetDynamicBlock()
    else {
      sameLayer.changeMapAndResNotChange()
      sameLayer.mapId = mapId
    }
    this.#enteredMap = mapId
    const isLoaded = this.mapLayer?.isLoaded ?? false
    // if the file is still loading, its arrival calls #arrive
    if (isLoaded) this.#arrivalTimer = TimeManager.doOnce(() => this.#arrive(), 0)
    MyLog.log('changeMap', mapId, res, x, y)
    return isLoaded
  }

  #load(mapId: string, res: string): void {
    this.mapLayer?.dispose()
    const layer = new MapLayer()
    layer.initMap(mapId, res)
    layer.attach(this.mapNode, this.mapEffectNode, this.critterNode)
    layer.loadCallBack = () => {
      AStar.instance.resetMap()
      this.#arrive()
    }
    this.mapLayer = layer
  }

  #arrive(): void {
    const player = MapScene.inhabitants()?.playerCritter
    if (!player) return
    const { x, y, dir } = this.#arrival
    player.onMoveUpdate = () => this.refreshCameraPos()
    // -1: the area of his cell is reported again, even if it has the same number as the last one
    player.forceChangeAreaId(-1)
    player.cancelMoving()
    player.recorrectPos(dir, x, y)
    this.refreshCameraPos()
    EventUtils.instance.emit(EventType.MAP_LOADED)
  }
}

/** The position of the camera on one axis, so that a view of this length stays on the map. */
function keepOnMap(position: number, view: number, length: number): number {
  const half = Math.floor(view / 2)
  if (view / 2 + position >= length) return length - half
  return Math.max(position, half)
}
