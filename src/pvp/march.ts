import { SelfControl } from '../combat/auto/SelfControl'
import { DataManager } from '../config/DataManager'
import { GameAPI } from '../core/GameAPI'
import { MOVE_TYPE } from '../world/figures/CritterConst'
import { AStar } from '../world/map/AStar'

/** The middle of the battlefield, where its fights are decided. */
const middleOfField = () => DataManager.getData('MapCfg', GameAPI.curMapId)?.hangupPoints?.[0]

/** Whether the player can walk to the middle of the battlefield. */
export function canReachMiddle(): boolean {
  const place = middleOfField()
  const { self } = GameAPI
  if (!place || !self) return false
  const hasPath = AStar.instance.findPath(self.logicX, self.logicY, place[0], place[1])
  // `findPath` has overwritten the path of a player who is walking: he looks for it again
  AStar.instance.clearPath()
  return hasPath
}

/** Walks to the middle of the battlefield, and fights all enemies there. */
export function marchToMiddle(): void {
  const place = middleOfField()
  if (!place) return
  const [x, y] = place
  SelfControl.startAutoMoveToMap(GameAPI.curMapId, x, y, MOVE_TYPE.move_to_pos, { cmd: 'autofight' })
}

/** Walks into the circle of a flag, and holds it against all who come near: the flag is his post (`isPost`). */
export function marchToFlag(flag: string): void {
  const [place] = DataManager.getData('CollectCfg', flag)?.mapPoints ?? []
  if (!place) return
  const [x, y] = place
  const command = { cmd: 'autofight', pars: { id: flag, x, y, isPost: true } }
  SelfControl.startAutoMoveToMap(GameAPI.curMapId, x, y, MOVE_TYPE.move_to_pos, command)
}
