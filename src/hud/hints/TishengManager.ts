import { DataManager } from '../../config/DataManager'
import { VipPage } from '../../config/enums'
import type { Command } from '../../core/CmdUtils'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import { SysOpenManager } from '../systems/SysOpenManager'
import { isBuilt } from '../systems/systemButtons'
import type { ComposeHintRow } from '../tables'

/** A hint about something that the player can improve now. */
export interface Tisheng {
  id: string
  title: string
  /** The command for a tap on the hint. */
  cmd: Command
  index: number
  /** The badge of the hint: 1, 2, or 0 for none. */
  flag: number
  /** 1: the hint about soul rings. */
  type?: number
}

const HUNHUAN = 'hunhuanUpgrade'
/** The type of dragon gear, which has a page of its own in the furnace. */
const DRAGON = 21
/** Pages of the furnace, by their position. */
const MAKING_PAGE = 0
const FORGING_PAGE = 3

/** The hints about what the player can improve now. The rules of red dots also report them here. */
export class TishengManager {
  static readonly instance = new TishengManager()

  readonly tishengMap = new Map<string, Tisheng>()

  init(): void {
    this.tishengMap.clear()
  }

  static #changed(hint?: Tisheng): void {
    EventUtils.instance.emit(EventType.TISHENG_LIST_CHANGE, hint)
  }
  static #set(hint: Tisheng): void {
    TishengManager.instance.tishengMap.set(hint.id, hint)
  }

  /** Adds or removes a hint. A new one is only added at the levels for which it is meant; an existing one stays. */
  static showTisheng(sysId: string, show: boolean, cmd: Command | null = null): void {
    const row = DataManager.getData('TiShengCfg', sysId)
    if (!show) TishengManager.instance.tishengMap.delete(sysId)
    else if (row && TishengManager.checkTiShengLevel(sysId) && isBuilt(cmd ?? row.cmd))
      TishengManager.#set({
        id: sysId,
        title: row.name,
        cmd: cmd ?? row.cmd,
        index: row.index ?? 0,
        flag: row.jiaobiao ?? 0,
      })
    TishengManager.#changed()
  }

  static removeTisheng(sysId: string): void {
    if (TishengManager.instance.tishengMap.delete(sysId)) TishengManager.#changed()
  }

  static showHunhuanUpgrade(show: boolean): void {
    if (!show) {
      TishengManager.removeTisheng(HUNHUAN)
      return
    }
    const cmd = ['open', 'VipPanel', VipPage.SOUL_RINGS]
    const hint = { id: HUNHUAN, title: '魂环升级', type: 1, cmd, index: 0, flag: 2 }
    TishengManager.#set(hint)
    TishengManager.#changed(hint)
  }

  static checkTiShengLevel(sysId: string): boolean {
    const row = DataManager.getData('TiShengCfg', sysId)
    const { level } = GameAPI.me
    return row !== undefined && row.minLv <= level && level <= row.maxLv
  }

  // ---- the furnace: hints about the first useful thing that can be made ----

  static checkComposeTisheng(isPossible: (row: ComposeHintRow) => boolean): void {
    if (SysOpenManager.instance.isOpenById('so_ronglu')) updateHint('so_ronglu', MAKING_PAGE, isPossible)
  }
  static checkDaZaoTisheng(isPossible: (row: ComposeHintRow) => boolean): void {
    if (['so_ronglu', 'so_molongdazao'].every(id => SysOpenManager.instance.isOpenById(id)))
      updateHint('so_dazao', FORGING_PAGE, row => row.type === DRAGON && isPossible(row))
  }
}

/** Sets the hint about a page of the furnace, with a command that opens it at the item. */
function updateHint(hint: string, tab: number, isMeant: (row: ComposeHintRow) => boolean): void {
  const recipe = rows('ComposeCfg').find(row => row.isPromote && isMeant(row))
  const cmd = ['open', 'ComposePanel', `tab=${tab}&itemId=${recipe?.id}`]
  TishengManager.showTisheng(hint, recipe !== undefined, cmd)
}
