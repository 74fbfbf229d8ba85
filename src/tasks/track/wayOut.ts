// The way out of maps that one only visits.
import { DataManager } from '../../config/DataManager'
import { Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { PopManager } from '../../ui/questions/PopManager'
import { MapControl } from '../../world/map/MapControl'
import { MapManager } from '../../world/map/MapManager'

/** Where a panel follows the map's events, that has the button. */
export function hasWayOut(): boolean {
  const isVisit = DataManager.getData('MapCfg', GameAPI.curMapId)?.isShowExitBtn === 1
  return MapControl.instance.curPath === '' && (isVisit || MapManager.getInstance().isKuaFuMap())
}

export function askToLeave(): void {
  PopManager.openPop(Lang.tianguan_4, () => {
    const world = MapManager.getInstance()
    if (world.isFromKuaFuZhengBaMap()) world.flyByTransfer2(world.crossMainCity())
    else world.leaveMap(GameAPI.curMapId)
  })
}
