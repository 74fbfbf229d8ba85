import { DataManager } from '../../config/DataManager'
import { POP_CHECK_CONST } from '../../config/enums'
import { CmdUtils, type Command } from '../../core/CmdUtils'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { Row } from '../../engine/page/View'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { ComponentBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { MapManager } from '../../world/map/MapManager'
import { refuseOnCrossServerMap } from '../systems/systemButtons'
import { Badge, type Tisheng, TishengManager } from './TishengManager'

/** The hint about the first payment, which has a bubble above the list instead of a line. */
const FIRST_RECHARGE = 'so_firstrecharge_new'

/** A line of the list. */
class HintRow extends Row<Tisheng> {
  readonly title = this.label('Label')
  readonly flag = this.child('flag')
  readonly flag2 = this.child('flag2')

  show({ title, flag }: Tisheng): void {
    this.title.text = title
    this.flag.active = flag === Badge.RECOMMENDED
    this.flag2.active = flag === Badge.UPGRADE
  }
}

/** The list of systems in which the player can improve something now. A tap on a line leads there. */
export default class TishengListComp extends ComponentBase {
  static override readonly className: string = 'TishengListComp'

  readonly firstrechargebubble = this.button('firstrechargebubble', () => {
    UIManager.instance?.showPanel(PANEL_ID.FirstrechargePanel)
    this.node.active = false
  })
  readonly listCom = this.list('listCom', HintRow)
  listData: Tisheng[] = []
  /** Whether a command waits until the player has left this map. */
  inFBMap = false
  /** The command that waits. */
  curCMD: Command | null = null
  readonly #events = EventProxy.create(this.node)

  override onLoad(): void {
    super.onLoad()
    this.#events.addEvent(EventType.TISHENG_LIST_CHANGE, this.refreshList, this)
    this.listCom.selectedCallBack = (_row, _index, _before, hint) => {
      if (hint) this.#choose(hint)
    }
  }
  override onEnable(): void {
    this.refreshList()
  }
  override onDisable(): void {
    this.listCom.data = []
  }

  refreshList(): void {
    if (!this.node.running) return
    const hints = [...TishengManager.instance.tishengMap.values()]
    this.listData = hints.filter(({ id }) => id !== FIRST_RECHARGE).sort((a, b) => a.index - b.index)
    this.firstrechargebubble.node.active = this.listData.length < hints.length
    this.listCom.data = this.listData
    // the last hint was dealt with in another way
    if (!hints.length) this.node.active = false
  }

  #choose({ cmd }: Tisheng): void {
    // otherwise the same hint couldn't be chosen again
    this.listCom.selectedId = -1
    if (refuseOnCrossServerMap()) return
    const [word, npc] = cmd
    const map = word === 'flynpc' ? DataManager.getData('NpcCfg', String(npc))?.mapId : undefined
    if (map === undefined || map === GameAPI.curMapId) CmdUtils.doCmd(cmd)
    else
      PopManager.openPop('是否离开当前地图？', () => this.#leave(cmd), {
        check: POP_CHECK_CONST.TISHENG_FLYNPC,
      })
    this.node.active = false
  }

  /** Carries out a command that leads to another map. If this map allows no transfer, the player leaves it first. */
  #leave(cmd: Command): void {
    const map = MapManager.getInstance()
    const refusal = map.canFlyOut()
    if (!refusal) {
      CmdUtils.doCmd(cmd)
      return
    }
    this.curCMD = cmd
    this.inFBMap = true
    this.#events.addEvent(EventType.MAP_WILL_CHANGE, this.flyNPC, this)
    map.leaveMap(GameAPI.curMapId)
  }
  /** Carries out the command that has waited for the next map. */
  flyNPC(): void {
    this.inFBMap = false
    this.#events.removeEvent(EventType.MAP_WILL_CHANGE, this.flyNPC, this)
    CmdUtils.doCmd(this.curCMD)
  }
}
