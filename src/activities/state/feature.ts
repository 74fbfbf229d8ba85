// Passes the server's messages about activities on to `ActiveManager`, which has their state.
import { ProtoId } from '../../../protocol/ids'
import { Lang } from '../../config/Lang'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { fill } from '../../engine/needs'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import type { SysOpenRow } from '../../hud/tables'
import { activeManager } from '../../needs/activeManager'
import { MsgManager } from '../../ui/notices/MsgManager'
import UIManager from '../../ui/panels/UIManager'
import { ActiveConfigManager } from './ActiveConfigManager'
import { ActiveManager } from './ActiveManager'

declare module '../../core/events' {
  interface Events {
    /** A reward of this activity has changed, even if the status of the whole activity hasn't. */
    ACTIVE_REWARD: [activity: string]
  }
}

const state = () => ActiveManager.instance
/** The `activityType` of buttons that open a hall of activities. */
const HALL = 2

/**
 * Closes the window of a hall that is over, unless another button opens the same window. The command of such a button
 * is `['show', window]`.
 */
function closeWindow({ activityId, activityType, cmd: [, panel] = ['', ''] }: SysOpenRow): void {
  if (!activityId || activityType !== HALL || state().getHdLeftTime(activityId) > 0) return
  const isShared = SysOpenManager.instance.getOpenedData().some(({ cmd }) => cmd?.[1] === panel)
  if (isShared || !UIManager.instance?.isOpened(String(panel))) return
  UIManager.instance.closePanel(String(panel))
  MsgManager.showErrorText(Lang.txt_zshd_txt3)
}

export default feature({
  fills: [
    fill(activeManager, {
      sendRefreshActive: () => state().sendRefreshActive(),
      checkKaohuoNpc: () => state().checkKaohuoNpc(),
      getHdLeftTime: group => state().getHdLeftTime(group),
      getActiveLeftTime: id => state().getActiveLeftTime(id),
      getLeftTime: id => state().getLeftTime(id),
      getCloseTime: id => state().getCloseTime(id),
      getActiveStatus: id => state().getActiveStatus(id),
      getOpenSvrActive: ActiveConfigManager.getOpenSvrActive,
      getOpenSvrByHdId: ActiveConfigManager.getOpenSvrByHdId,
      getOperaGroup: id => ActiveConfigManager.getOperaActiveById(id)?.hdId,
      operationActivitys: () => state().operationActivitys,
      activeIsOpen: id => state().activeIsOpen(id),
      pageHeldIn: panel => state().pageHeldIn(panel),
      activeOpenByCfg: id => state().activeOpenByCfg(id),
      sendMsg: (id, then) => state().sendMsg(id, then),
      getSubActiveStatus: (id, part) => state().getSubActiveStatus(id, part),
      saveRewardStates: (id, answer) => state().saveRewardStates(id, answer),
    }),
  ],

  results: {
    [ProtoId.S_250]: (_result, message) => state().onList(message?.operationActivitys),
    // an activity has begun; the server doesn't send this at present
    [ProtoId.S_251]: withMessage(message => state().onBegin(message)),
    [ProtoId.S_102]: withMessage(({ list }) => state().onGames(list)),
    [ProtoId.S_203]: withMessage(({ list }) => state().onRewards(list)),
    [ProtoId.S_205]: withMessage(({ id, reward, status }) => {
      state().updateSubActiveStatus(id, reward, status, { notifies: true })
      EventUtils.instance.emit('ACTIVE_REWARD', id)
    }),
    [ProtoId.S_249]: withMessage(({ id, isOn }) => state().onSwitch(id, isOn)),
  },
  events: {
    ACTIVE_TIMEOVER: ({ id }) => state().onTimeOver(id),
    SYSTEM_CLOSE: closeWindow,
    LEVEL_CHANGE: () => state().showOpen(),
  },

  ready() {
    // answers may have been lost with the connection
    state().isNetActive.clear()
    state().startDay()
    state().sendRefreshActive()
  },
  newDay: () => state().updateDayChange(),
  ended: () => ActiveManager.destroyInstance(),
})
