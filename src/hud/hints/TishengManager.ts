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
  /** The position in the list: lower numbers come first. */
  index: number
  /** The badge of the hint: a `Badge`, or 0 for none. */
  flag: number
  /** 1: the hint about soul rings. */
  type?: number
}

/** The badges of hints (`jiaobiao` in their rows). */
export enum Badge {
  /** 荐 */
  RECOMMENDED = 1,
  /** 升 */
  UPGRADE = 2,
}

/** The id of the hint about soul rings, which has no row in `TiShengCfg`. */
const SOUL_RINGS = 'hunhuanUpgrade'
/** The `type` of recipes for the forge (打造), which is a page of its own in the furnace. */
const FORGED = 21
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

  /**
   * Reports a change of the list. The hint about soul rings is sent along when it is added; so far no listener uses it.
   */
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

  /** Adds or removes the hint that soul rings can be upgraded. */
  static showHunhuanUpgrade(show: boolean): void {
    if (!show) {
      TishengManager.removeTisheng(SOUL_RINGS)
      return
    }
    const cmd = ['open', 'VipPanel', VipPage.SOUL_RINGS]
    const hint = { id: SOUL_RINGS, title: '魂环升级', type: 1, cmd, index: 0, flag: Badge.UPGRADE }
    TishengManager.#set(hint)
    TishengManager.#changed(hint)
  }

  /** Whether a hint is meant for the player's level. */
  static checkTiShengLevel(sysId: string): boolean {
    const row = DataManager.getData('TiShengCfg', sysId)
    const { level } = GameAPI.me
    return row !== undefined && row.minLv <= level && level <= row.maxLv
  }

  // ---- the furnace: hints about the first useful thing that can be made ----

  /** Updates the hint about things that can be composed. */
  static checkComposeTisheng(isPossible: (row: ComposeHintRow) => boolean): void {
    if (SysOpenManager.instance.isOpenById('so_ronglu')) updateHint('so_ronglu', MAKING_PAGE, isPossible)
  }
  /** Updates the hint about dragon gear that can be forged. */
  static checkDaZaoTisheng(isPossible: (row: ComposeHintRow) => boolean): void {
    if (['so_ronglu', 'so_molongdazao'].every(id => SysOpenManager.instance.isOpenById(id)))
      updateHint('so_dazao', FORGING_PAGE, row => row.type === FORGED && isPossible(row))
  }
}

/** Sets the hint about a page of the furnace, with a command that opens it at the item. */
function updateHint(hint: string, tab: number, isMeant: (row: ComposeHintRow) => boolean): void {
  const recipe = rows('ComposeCfg').find(row => row.isPromote && isMeant(row))
  const cmd = ['open', 'ComposePanel', `tab=${tab}&itemId=${recipe?.id}`]
  TishengManager.showTisheng(hint, recipe !== undefined, cmd)
}
