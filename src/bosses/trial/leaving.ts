import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import { MapManager } from '../../world/map/MapManager'

/** Where the climb begins. */
const KEEPER = '1001005'
const PAUSE = 0.2

export const leaveFloor = (): void => MapManager.getInstance().leaveMap(GameAPI.curMapId)

/** Out of the tower and back to its foot. Nobody flies away from inside, however long the way out takes. */
export function beginAnew(): void {
  const floor = GameAPI.curMapId
  const isOut = () => GameAPI.curMapId !== floor
  const fly = () => void MapManager.getInstance().fly2Npc(KEEPER)
  leaveFloor()
  TimeManager.doOnce(() => {
    if (isOut()) fly()
    else EventUtils.instance.once(EventType.MAP_ENTER, () => isOut() && fly())
  }, PAUSE)
}
