import { DateDisplay, DateUtils } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'

/** Game masters of this level have no console. */
const WITHOUT_CONSOLE = 7

export function mayUseConsole(): boolean {
  const { gm } = GameAPI.me
  return (gm > 0 && gm !== WITHOUT_CONSOLE) || PfManger.isTestRoot
}

/** The server's time and the delay of the connection. Behind them are the tools of game masters and developers. */
export default class Clock extends ComponentBase {
  static override readonly className: string = 'Clock'

  readonly txt_time = this.label('txt_time')
  readonly txt_ping = this.label('txt_ping')

  override onLoad(): void {
    super.onLoad()
    this.click('txt_time', () => {
      if (mayUseConsole()) UIManager.instance?.showOrHidePanel(PANEL_ID.GmPanel)
    })
    this.click('txt_ping', () => {
      // the edition of one's own machine is one for developers, but most who play it are none
      if (PfManger.isDebugPlat && mayUseConsole())
        UIManager.instance?.showOrHidePanel(PANEL_ID.TestDestroyPanel)
    })
    const timer = TimeManager.doLoop(() => this.#tell(), 1)
    this.own(() => TimeManager.clearTimer(timer))
    this.#tell()
  }

  #tell(): void {
    this.txt_time.text = DateUtils.formatTime2Date(ServerTimeUtils.getSvrTime(), DateDisplay.DISPLAY_7)
    this.txt_ping.text = `${ServerTimeUtils.pingTime}ms`
  }
}
