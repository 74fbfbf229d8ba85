// The exit button on maps that the player only visits, such as instances.
import { DataManager } from '../../config/DataManager'
import { Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { PopManager } from '../../ui/questions/PopManager'
import { MapControl } from '../../world/map/MapControl'
import { MapManager } from '../../world/map/MapManager'

/** Whether the exit button shows. If the map's events have a panel, the button is there instead. */
export function canExitMap(): boolean {
  const hasEventPanel = MapControl.instance.curPath !== ''
  const isVisit = DataManager.getData('MapCfg', GameAPI.curMapId)?.isShowExitBtn === 1
  return !hasEventPanel && (isVisit || MapManager.getInstance().isKuaFuMap())
}

export function confirmExit(): void {
  PopManager.openPop(Lang.tianguan_4, () => {
    const world = MapManager.getInstance()
    // from the contest between servers the player first returns to its main city
    if (world.isFromKuaFuZhengBaMap()) world.flyByTransfer2(world.crossMainCity())
    else world.leaveMap(GameAPI.curMapId)
  })
}
