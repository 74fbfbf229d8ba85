// The server puts the player on a map, here or on the cross-server.
import type { SwitchMapResp } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { ConfigAPI } from '../ConfigAPI'
import { EventType } from '../EventType'
import { EventUtils } from '../EventUtils'
import { GameAPI } from '../GameAPI'
import { onDone, onSuccess } from '../handlers'
import { MyLog } from '../MyLog'
import { NetAPI } from '../NetAPI'
import { mapManager } from '../needs.handlers'
import { TimeManager } from '../TimeManager'

/** Where the server has moved the player while the first map was still loading. */
let waiting: SwitchMapResp | null = null

function switchMap({ mapUuid, mapId, x, y }: SwitchMapResp): void {
  // whatever waits is older
  waiting = null
  GameAPI.mapUuId = mapUuid
  const net = NetAPI.getInstance()
  const map = DataManager.getData('MapCfg', mapId)
  if (net.kuafu_connected !== 0 && map && map.iscross !== 1) net.closeKuafu()
  mapManager.doEnterMap(mapId, x, y, 0)
}

onDone(ProtoId.S_455, message => {
  if (ConfigAPI.IS_ENTER_GAME) return switchMap(message)
  MyLog.error('没有进入游戏？？？')
  // one frame later, when the first entry is through
  if (!waiting) EventUtils.instance.once(EventType.MAP_ENTER, () => void TimeManager.doOnce(enterWaiting, 0))
  waiting = message
})

function enterWaiting(): void {
  if (waiting) switchMap(waiting)
}

// a new connection brings the player's present place
EventUtils.instance.on(ProtoId.S_11, () => {
  waiting = null
})

onDone(ProtoId.S_631, ({ address, port, token }) => NetAPI.getInstance().connectKuafu(address, port, token))

onDone(ProtoId.S_632, ({ mapUuid, mapId, x, y, dir }) => {
  waiting = null
  NetAPI.getInstance().onKuafuEntered()
  GameAPI.mapUuId = mapUuid
  mapManager.doEnterMap(mapId, x, y, dir)
})

onSuccess(ProtoId.S_633, () => NetAPI.getInstance().closeKuafu())
