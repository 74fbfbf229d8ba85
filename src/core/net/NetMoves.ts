import { MoveMode } from '../../../protocol/frames'
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Figure } from '../../needs/critterManager'
import { critterManager } from '../../needs/critterManager'
import { critterUtils } from '../../needs/critterUtils'
import { selfControl } from '../../needs/selfControl'
import type { CritterType } from '../../world/figures/CritterConst'
import { GameAPI } from '../GameAPI'
import { MyLog } from '../MyLog'
import { MyByteArray } from './MyByteArray'

// the values of an enum in `world`, of which lower rooms may import only the type
const PLAYER_TYPE: CritterType.PLAYER = 101
const MONSTER_TYPE: CritterType.MONSTER = 102

/** Applies a movement message. It is ignored if the figure isn't in sight. */
export function applyMove(id: number, body: Uint8Array): void {
  const record = new MyByteArray(body)
  const figureId = record.readString()
  const figure = critterManager.getCritter(figureId)
  if (!figure) return
  if (id === ProtoId.S_465) stepMonster(figure, record)
  else if (id === ProtoId.S_452) correct(figureId, figure, record)
  else if (id !== ProtoId.S_451) return
  else if (figure.type === MONSTER_TYPE) followPath(figure, record)
  else stepPlayer(figure, record)
}

/** Lets a monster take a single step, or stop. */
function stepMonster(figure: Figure, record: MyByteArray): void {
  const dir = record.readUint8()
  const x = record.readInt16()
  const y = record.readInt16()
  const mode = record.readUint8()
  if (x === figure.logicX && y === figure.logicY) return
  if (mode === MoveMode.walk) figure.notifyWalk(dir, x, y)
  else if (mode === MoveMode.stop) figure.notifyStopMove(x, y)
}

/**
 * Lets a monster walk along a path. The first point is the monster's position, the others are the corners of the path.
 */
function followPath(figure: Figure, record: MyByteArray): void {
  const runs = record.readInt8() === 1
  const points = Array.from({ length: record.readUint8() }, () => ({
    x: record.readInt16(),
    y: record.readInt16(),
  }))
  figure.cancleMoving()
  const [start, ...corners] = points
  if (!start) return
  figure.notifyStopMove(start.x, start.y)
  let from = start
  for (const to of corners) {
    const cells = Math.max(Math.abs(to.x - from.x), Math.abs(to.y - from.y))
    figure.addWalkPath(critterUtils.getLogicPosDir(from.x, from.y, to.x, to.y), cells)
    from = to
  }
  if (runs) figure.doRun()
  else figure.doWalk()
}

/** Lets a player or partner take a step, or stop. */
function stepPlayer(figure: Figure, record: MyByteArray): void {
  const dir = record.readUint8()
  const x = record.readInt16()
  const y = record.readInt16()
  const mode = record.readInt8()
  // a figure that hasn't reached its last position yet would jump
  if (figure.logicX !== figure.getAttValue(ATT.net_x) || figure.logicY !== figure.getAttValue(ATT.net_y))
    return
  if (mode === MoveMode.walk) figure.notifyWalk(dir, x, y)
  else if (mode === MoveMode.run) {
    figure.removeAllActions()
    figure.notifyRun(dir, x, y)
  } else if (figure.type === PLAYER_TYPE) {
    figure.removeAllActions()
    figure.doStand()
  } else {
    // a partner can stop in the middle of a step, on the cell that the server names
    figure.notifyStopMove(x, y)
  }
}

/** Puts the figure where the server has it. The player's automatic fighting restarts from there. */
function correct(figureId: string, figure: Figure, record: MyByteArray): void {
  const dir = record.readUint8()
  const x = record.readInt16()
  const y = record.readInt16()
  const isAutoFighting = figureId === GameAPI.selfId && GameAPI.me.isAutoFighting
  if (isAutoFighting) {
    selfControl.stopMoveAndFight()
    selfControl.clearTarget()
  }
  figure.recorrectPos(dir, x, y)
  MyLog.log('纠正位置：', x, y)
  if (isAutoFighting) selfControl.startAutoFight()
}
