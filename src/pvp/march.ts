import { SelfControl } from '../combat/auto/SelfControl'
import { DataManager } from '../config/DataManager'
import { GameAPI } from '../core/GameAPI'
import { MOVE_TYPE } from '../world/figures/CritterConst'
import { AStar } from '../world/map/AStar'

/** The heart of the battlefield. */
const heart = () => DataManager.getData('MapCfg', GameAPI.curMapId)?.hangupPoints?.[0]

/** Whether a way leads there from where the player stands. */
export function hasWayIn(): boolean {
  const place = heart()
  const { self } = GameAPI
  if (!place || !self) return false
  const isThere = AStar.instance.findPath(self.logicX, self.logicY, place[0], place[1])
  // players on their way look for it anew
  AStar.instance.clearPath()
  return isThere
}

/** To the heart of the battlefield, fighting all enemies there. */
export function storm(): void {
  const place = heart()
  if (!place) return
  const [x, y] = place
  SelfControl.startAutoMoveToMap(GameAPI.curMapId, x, y, MOVE_TYPE.move_to_pos, { cmd: 'autofight' })
}

/** Into the circle of a flag, to hold it against all who come near. */
export function marchTo(flag: string): void {
  const [place] = DataManager.getData('CollectCfg', flag)?.mapPoints ?? []
  if (!place) return
  const [x, y] = place
  const command = { cmd: 'autofight', pars: { id: flag, x, y, isPost: true } }
  SelfControl.startAutoMoveToMap(GameAPI.curMapId, x, y, MOVE_TYPE.move_to_pos, command)
}
