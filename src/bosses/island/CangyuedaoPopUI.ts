import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { UIPanel } from '../../ui/panels/UIPanel'

/** A command for `CmdUtils` that walks to a cell of a map and fights there. */
interface TravelCommand {
  cmd: readonly string[]
  pars: readonly [map: string, x: string, y: string]
}

/** The question whether the player wants to go to a god that has appeared on the island. */
export default class CangYueDaoPop extends UIPanel {
  static override readonly className: string = 'CangYueDaoPop'

  readonly txt_desc = this.rich('txt_desc')
  readonly btn_cancel = this.button('btn_cancel', () => this.closeSelf())
  readonly btn_go = this.button('btn_go', () => this.#go())
  #command: TravelCommand | undefined

  override refresh(command?: TravelCommand | null): void {
    this.#command = command ?? undefined
    const { name = '海岛' } = DataManager.getData('MapCfg', command?.pars[0] ?? '') ?? {}
    this.txt_desc.text = `<color=#ffcf6a>${name}</color>上魔神现身！<br/>击败它的人各得一份厚礼，是否前往讨伐？`
  }

  #go(): void {
    const command = this.#command
    this.closeSelf()
    if (command) CmdUtils.doCmd([...command.cmd, ...command.pars])
  }
}
