// The death of the player: the window with the ways to revive.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { prefabs } from '../../engine/page/prefabs'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { prefabUrls } from '../../ui/panels/registry'
import UIManager from '../../ui/panels/UIManager'
import { arrival } from '../../world/arrival'
import { hunt } from '../auto/hunt'
import { lastDeath } from './lastDeath'

/** Shows the death window after a login or reconnection as a dead player. */
function offerRevival(): void {
  const ui = UIManager.instance
  if (GameAPI.self?.isDead() && !ui?.isOpened(PANEL_ID.RelivePanel)) ui?.showPanel(PANEL_ID.RelivePanel)
}

function preloadWindow(): undefined {
  prefabs.load(prefabUrls[PANEL_ID.RelivePanel] ?? '').catch(error => MyLog.error(error))
}

export default feature({
  // loaded in advance, so that a dead player doesn't wait for a download
  entered: () => void arrival.after(preloadWindow),
  messages: { [ProtoId.S_605]: lastDeath.take },
  events: {
    [EventType.CRITTER_RELIVE](id) {
      if (id === GameAPI.selfId) lastDeath.report = hunt.lostBoss = null
    },
    [EventType.MAP_ENTER]: offerRevival,
    [EventType.ATTR_CHANGE]: changes => ATT.net_dead in changes && offerRevival(),
  },
})
