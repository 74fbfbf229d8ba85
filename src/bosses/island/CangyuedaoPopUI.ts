import { DataManager } from '../../config/DataManager'
import { CmdUtils } from '../../core/CmdUtils'
import { UIPanel } from '../../ui/panels/UIPanel'

/** A command link in two parts: to walk to a cell of a map, and fight there. */
interface Way {
  cmd: readonly string[]
  pars: readonly [map: string, x: string, y: string]
}

/** A player has appeared on the island: does the player want to go there? */
export default class CangYueDaoPop extends UIPanel {
  static override readonly className: string = 'CangYueDaoPop'

  readonly txt_desc = this.rich('txt_desc')
  readonly btn_cancel = this.button('btn_cancel', () => this.closeSelf())
  readonly btn_go = this.button('btn_go', () => this.#go())
  #way: Way | undefined

  override refresh(way?: Way | null): void {
    this.#way = way ?? undefined
    const { name = '海岛' } = DataManager.getData('MapCfg', way?.pars[0] ?? '') ?? {}
    this.txt_desc.text = `<color=#ffcf6a>${name}</color>上魔神现身！<br/>击败它的人各得一份厚礼，是否前往讨伐？`
  }

  #go(): void {
    const way = this.#way
    this.closeSelf()
    if (way) CmdUtils.doCmd([...way.cmd, ...way.pars])
  }
}
