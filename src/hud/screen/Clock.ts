import { DateDisplay, DateUtils } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'

/** The level of game masters who have no console. */
const WITHOUT_CONSOLE = 7

/** Whether the player may open the console of game masters. */
export function mayUseConsole(): boolean {
  const { gm } = GameAPI.me
  return (gm > 0 && gm !== WITHOUT_CONSOLE) || PfManger.isTestRoot
}

/** The server's time and the connection's delay. A click opens the tools of game masters and developers. */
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
      // on a local server everybody has the developers' edition, but most players aren't developers
      if (PfManger.isDebugPlat && mayUseConsole())
        UIManager.instance?.showOrHidePanel(PANEL_ID.TestDestroyPanel)
    })
    const timer = TimeManager.doLoop(() => this.#update(), 1)
    this.own(() => TimeManager.clearTimer(timer))
    this.#update()
  }

  #update(): void {
    this.txt_time.text = DateUtils.formatTime2Date(ServerTimeUtils.getSvrTime(), DateDisplay.DISPLAY_7)
    this.txt_ping.text = `${ServerTimeUtils.pingTime}ms`
  }
}
