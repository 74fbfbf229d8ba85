import { MoveMode } from '../../../protocol/frames'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { mapManager } from '../../needs/mapManager'
import { skillControl } from '../../needs/skillControl'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { AStar } from '../map/AStar'
import { MapLayer } from '../map/MapLayer'
import { MapScene } from '../map/MapScene'
import { BATTLE_MAP } from '../map/mapIds'
import { CharacterAutoMove } from './CharacterAutoMove'
import { ActionType, DIR, MOVE_TYPE } from './CritterConst'
import { CritterUtils, type Point } from './CritterUtils'

/** After a blow the figure takes its fighting pose, unless the shared cooldown ended at least this many ms ago. */
const POSE_BEGINS = 80
/** Ms after the end of the shared cooldown at which the fighting pose ends. */
const POSE_ENDS = 300

/** Ms that the figure stands before it continues an interrupted way. */
const PAUSE = 200

/** Pixels of the map by which a held finger may tremble without pointing elsewhere. */
const TREMOR = 15

/** The most straight steps that the figure takes around an obstacle on its way to a held finger. */
const DETOUR = 16

/** The actions after which the figure may take its fighting pose. */
const blowActions: readonly ActionType[] = [
  ActionType.ATTACK,
  ActionType.ATTACK1,
  ActionType.ATTACK2,
  ActionType.PREPARE,
]

/** The player's own figure. He moves it by the joystick or by a finger on the map, or it walks to a cell by itself. */
export class Character extends CharacterAutoMove {
  static override readonly className: string = 'Character'

  /** The figure follows the joystick, in the direction `mRockMoveDir`. */
  mRockAct = false
  mRockMoveDir = DIR.DIR_DOWN
  /** Whether the player has switched the joystick from running to walking. */
  mForceWalk = false
  // control by a finger
  mMouseAct = false
  /** The finger's place on the screen, in pixels of the map. */
  #finger: Readonly<Point> = { x: 0, y: 0 }
  /**
   * The cell to which the figure goes around an obstacle, or on which it stays because it can't get nearer to the finger.
   * While the finger rests the figure goes all the way, since a straight step in between could lead back.
   */
  #detour: Readonly<Point> | null = null

  /** Ground and area of the current cell, as `getLogicStatus` returns them; -1 if they have to be reported again. */
  mCurAreaId = -1
  /** Called at every change of the position. */
  onMoveUpdate: (() => void) | null = null

  canAttack(): boolean {
    // the contest is over, but its map is still there
    if (
      GameAPI.curMapId === BATTLE_MAP &&
      UIManager.instance?.checkPanelIsOpend(PANEL_ID.Battle3v3ResultPanel)
    )
      return false
    return this._critterData.getNumber(ATT.disable_attack) === 0 && !this.isDead()
  }

  // ---- by the joystick ----

  /** Makes the figure go in a direction, step by step, until `endRockMove`. */
  startRockMove(dir: DIR, forceWalk = false): void {
    // a finger that is still held on the map leads the figure again after that
    this.mMouseAct = false
    this.mRockAct = true
    this.mForceWalk = forceWalk
    this.mRockMoveDir = dir
  }
  /** Called when the joystick is released. The figure still finishes its step. */
  endRockMove(): void {
    this.mRockAct = this.mForceWalk = false
    this.#reportHandMoveEnd()
  }
  /** The joystick or finger was released: the end of the current step reports it. */
  #reportHandMoveEnd(): void {
    if (this.isMoving()) this.autoMoveFlag = MOVE_TYPE.touch_to_pos
  }

  /** Runs if two cells are free, otherwise walks, and goes around an obstacle on the next cell. */
  protected dealRockMove(forceWalk: boolean): void {
    const map = MapLayer.instance
    if (!this.mRockAct || !map || !this.#isReady()) return
    const from = this.cell
    const isFree = ({ x, y }: Point) => !map.getLogicBlock(x, y)
    const cellAhead = (dir: DIR, cells = 1) => CritterUtils.getOffsetPosByDir(from, dir, cells)
    const wanted = this.mRockMoveDir

    if (isFree(cellAhead(wanted))) {
      const runs = !forceWalk && isFree(cellAhead(wanted, 2))
      this.doMoveAction(wanted, runs ? ActionType.RUN : ActionType.WALK, cellAhead(wanted, runs ? 2 : 1))
      return
    }
    // to the left of the obstacle first
    const sideways = [(wanted + 7) % 8, (wanted + 1) % 8].find(dir => isFree(cellAhead(dir)))
    // in a corner the figure stops until the joystick moves again
    if (sideways === undefined) this.mRockAct = false
    else this.doMoveAction(sideways, ActionType.WALK, cellAhead(sideways))
  }

  /** Whether a step can begin. */
  #isReady(): boolean {
    return this.actionType === ActionType.Stand && this.canMove() && !mapManager.isMapChanging()
  }

  // ---- by a finger ----

  /** Makes the figure go towards a point of the map until `touchMoveEnd`. Another call changes the point. */
  touchMoveByPos(point: Readonly<Point>): void {
    const corner = screenCorner()
    const finger = { x: point.x - corner.x, y: point.y - corner.y }
    const isElsewhere = Math.hypot(finger.x - this.#finger.x, finger.y - this.#finger.y) > TREMOR
    if (isElsewhere || !this.mMouseAct) {
      this.#finger = finger
      this.#detour = null
    }
    if (this.mMouseAct) return
    this.cancelMoving()
    this.mMouseAct = true
    this._followMouse(this.mMousePos)
  }
  /** The point of the map below the finger. It changes with each step, since the map moves and the finger rests. */
  get mMousePos(): Point {
    const corner = screenCorner()
    return { x: corner.x + this.#finger.x, y: corner.y + this.#finger.y }
  }
  /** Called when the finger is lifted. The figure still finishes its step. */
  touchMoveEnd(): void {
    if (!this.mMouseAct) return
    this.mMouseAct = false
    this.#reportHandMoveEnd()
  }
  /** Whether a finger or the mouse leads the figure. */
  isFollowMousing(): boolean {
    return this.mMouseAct
  }
  protected override endHandMove(): void {
    if (!this.mMouseAct) return
    this.touchMoveEnd()
    this.notifyStopMove()
  }

  /**
   * Takes one step towards the point: straight on if that leads nearer to it, else around the obstacle. On the nearest
   * cell within reach the figure stays. The first step is always a walk; those that follow it without a stop may be runs
   * (`mayRun`).
   */
  protected _followMouse(point: Readonly<Point>, { mayRun = false } = {}): void {
    if (!MapLayer.instance || !this.#isReady()) return
    const path = AStar.instance
    const { x, y } = this.cell
    const detour = this.#isAtDetourEnd ? null : this.#detour
    if (!detour || !path.findPath(x, y, detour.x, detour.y)) {
      if (this.#stepStraight(point, mayRun)) {
        this.#detour = null
        return
      }
      // it stays here until the way straight on is free, for example because a gate opens
      if (this.#isAtDetourEnd) return
      this.#detour = nearestCell(this.cell, CritterUtils.pixesPos2LogicPos(point.x, point.y))
      path.findPath(x, y, this.#detour.x, this.#detour.y)
    }
    if (path.hasNextStep()) this.takeStep()
    path.clearPath()
  }
  get #isAtDetourEnd(): boolean {
    return this.#detour !== null && distance(this.#detour, this.cell) === 0
  }

  /** Takes a step in the direction of the point, if it leads nearer to it. A run doesn't go beyond it. */
  #stepStraight(point: Readonly<Point>, mayRun: boolean): boolean {
    const goal = CritterUtils.pixesPos2LogicPos(point.x, point.y)
    const dir = CritterUtils.getPixesPosDir(this.node.x, this.node.y, point.x, point.y)
    const near = CritterUtils.getOffsetPosByDir(this.cell, dir)
    const far = CritterUtils.getOffsetPosByDir(this.cell, dir, 2)
    const leadsNearer = (from: Readonly<Point>, to: Readonly<Point>) =>
      MapLayer.instance?.getLogicBlock(to.x, to.y) === false && distance(to, goal) < distance(from, goal)
    if (!leadsNearer(this.cell, near)) return false
    const runs = mayRun && leadsNearer(near, far)
    this.doMoveAction(dir, runs ? ActionType.RUN : ActionType.WALK, runs ? far : near)
    return true
  }

  // ---- each frame, and after each action ----

  /** Follows the player's input before drawing, so that the figure sets out in the same frame. */
  override onFrame(dt: number): void {
    if (this.isAttached()) this.#followInput()
    super.onFrame(dt)
  }
  #followInput(): void {
    if (this.mMouseAct) {
      // a dead player can do nothing of the following either
      if (this.isDead()) return
      this._followMouse(this.mMousePos)
    }
    if (this.mRockAct) this.dealRockMove(this.mForceWalk)
    // continues a way after a correction or a stop, without waiting for the end of the standing animation
    if (this.mAutoMove && this.mRenderStartTime > PAUSE && this.#isReady()) this.doAutoMove()
    skillControl.checkAutoSkill()
  }

  override doNextAction(): void {
    const ended = this.actionType
    if (!this.beginWaitingAction()) this.#doWithoutNext(ended)
    this.node.emit(EventType.ACTION_END, ended)
  }

  /** Chooses what to do when nothing waits: the next step of a way, the fighting pose, or standing. */
  #doWithoutNext(ended: ActionType): void {
    if (this.mMouseAct) {
      this.doStand()
      // at the end of a detour, and now and then while the figure stays, it looks for the next way
      if (this.#isAtDetourEnd) this.#detour = null
      this._followMouse(this.mMousePos, { mayRun: true })
      return
    }
    if (this.doAutoMove()) return
    // the rest of the shared cooldown in ms; negative once it is over
    const cooldown = skillControl.getPublicCdTime()
    if (this.mRockAct) {
      this.doStand()
      // at once, or there would be a short pause after each step
      this.dealRockMove(this.mForceWalk)
    } else if (blowActions.includes(ended) && cooldown > -POSE_BEGINS)
      this.doDaiji(cooldown > 0 ? cooldown : undefined)
    // The pose stays until the cooldown has been over for POSE_ENDS. It lasts 1 ms longer, or it would begin once more.
    else if (ended === ActionType.DAIJI && cooldown >= -POSE_ENDS)
      this.doDaiji(Math.ceil(cooldown + POSE_ENDS) + 1)
    else this.doStand()
  }

  /** Begins the next action at once, even in the middle of a step. */
  quickDoNextAction(): void {
    if (this.isMoving()) this.notifyStopMove()
    if (this.actionType === ActionType.Stand) this.doNextAction()
  }

  // ---- stops and corrections ----

  /** Stops in the middle of a step, and gives up the way. The player stands where he is, not on the given cell. */
  override notifyStopMove(_x = 0, _y = 0): void {
    if (!this.isMoving()) return
    this.cancelMoving()
    this.mMouseAct = false
    this.#stopHere()
  }
  /** Stops in the middle of a step. A walk to a cell continues from here with a new path. */
  forceStopMove(): void {
    if (!this.isMoving()) return
    AStar.instance.clearPath()
    this.#stopHere()
  }

  #stopHere(): void {
    // the server has a figure that is being thrown at its landing place already, so no stop is sent
    if (this.landing) {
      this.interrupt()
      return
    }
    const cell = CritterUtils.pixesPos2LogicPos(this.node.x, this.node.y)
    const map = MapLayer.instance
    if (map?.isLoaded && !map.getGroundBlock(cell.x, cell.y)) {
      this.setLogicPos(cell.x, cell.y, { onlyCell: true })
      this.sendMove(ProtoId.C_453, this.dir, cell, MoveMode.stop)
    }
    this.doStand()
  }

  override recorrectPos(dir: DIR, x: number, y: number): void {
    super.recorrectPos(dir, x, y)
    this.mMouseAct = false
    if (this.mAutoMove) this.doNextPath()
  }

  // ---- place ----

  /** Sets the cell's ground and area; -1 makes the next change of the cell report them again. */
  forceChangeAreaId(id: number): void {
    this.mCurAreaId = id
  }

  override setLogicPos(x: number, y: number, options?: { onlyCell?: boolean }): void {
    const map = MapLayer.instance
    if (map?.isLoaded && map.getGroundBlock(x, y)) {
      MyLog.log(`移动到阻挡点主角：=====x:${x}  y:${y}`)
      return
    }
    super.setLogicPos(x, y, options)
    if (!map?.isLoaded) return
    const groundAndArea = map.getLogicStatus(x, y)
    if (groundAndArea === this.mCurAreaId) return
    this.mCurAreaId = groundAndArea
    const area = map.getArea(x, y)
    EventUtils.instance.emit(EventType.LOGIC_STATE_CHANGE, area, map.checkAreaCanPk(area))
  }

  override setPosition(px: number, py: number): void {
    super.setPosition(px, py)
    this.onMoveUpdate?.()
  }
}

/** The point of the map in the top left corner of the screen. */
const screenCorner = (): Point => MapScene.instance?.node.fromScreen(0, 0) ?? { x: 0, y: 0 }

/** The pixels between the middles of two cells. */
function distance(a: Readonly<Point>, b: Readonly<Point>): number {
  const from = CritterUtils.logicPos2PixesPos(a.x, a.y)
  const to = CritterUtils.logicPos2PixesPos(b.x, b.y)
  return Math.hypot(to.x - from.x, to.y - from.y)
}

/**
 * The cell nearest to a goal that the figure reaches by a short detour; of equally near ones the one that it reaches
 * first.
 */
function nearestCell(own: Readonly<Point>, goal: Readonly<Point>): Readonly<Point> {
  const seen = new Set([`${own.x},${own.y}`])
  const cells = [{ ...own, steps: 0 }]
  let nearest = own
  for (const cell of cells) {
    if (distance(cell, goal) < distance(nearest, goal)) nearest = cell
    if (cell.steps === DETOUR) continue
    // wherever diagonal steps lead, straight ones do, too
    for (const dir of [DIR.DIR_UP, DIR.DIR_RIGHT, DIR.DIR_DOWN, DIR.DIR_LEFT]) {
      const next = CritterUtils.getOffsetPosByDir(cell, dir)
      const key = `${next.x},${next.y}`
      if (seen.has(key) || MapLayer.instance?.getLogicBlock(next.x, next.y)) continue
      seen.add(key)
      cells.push({ ...next, steps: cell.steps + 1 })
    }
  }
  return nearest
}
