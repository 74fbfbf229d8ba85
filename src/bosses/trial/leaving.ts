import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { TimeManager } from '../../core/TimeManager'
import { MapManager } from '../../world/map/MapManager'

/** The guard at the foot of the tower (守关人), one of the two townspeople who let players in. */
const GUARD = '1001005'
/** Seconds after the request to leave until the client looks whether the player is out. */
const CHECK_SECONDS = 0.2

export const leaveFloor = (): void => MapManager.getInstance().leaveMap(GameAPI.curMapId)

/** Takes the player out of the tower and to its foot. He can only travel there once he is out, so this waits for it. */
export function returnToFoot(): void {
  const floor = GameAPI.curMapId
  const isOut = () => GameAPI.curMapId !== floor
  const fly = () => void MapManager.getInstance().fly2Npc(GUARD)
  leaveFloor()
  TimeManager.doOnce(() => {
    if (isOut()) fly()
    else EventUtils.instance.once(EventType.MAP_ENTER, () => isOut() && fly())
  }, CHECK_SECONDS)
}
