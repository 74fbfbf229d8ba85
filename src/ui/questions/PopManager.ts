import type { GodPlace } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { MsgType, type POP_CHECK_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { CmdUtils } from '../../core/CmdUtils'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { Node } from '../../engine/Node'
import { press } from '../../engine/press'
import { msgManager } from '../../needs/msgManager'
import { PANEL_ID } from '../panels/PANEL_ID'
import { isWindow } from '../panels/registry'
import UIManager from '../panels/UIManager'
import { isPayingOpen } from '../panels/windows'
import type { Help } from '../tables'

/** Options of a question. */
export interface PopParam {
  /** Called when the player declines. */
  onCancel?: (() => void) | undefined
  /** Adds a check box to turn the question off. Its state is stored under this key (a `POP_CHECK_CONST` or a text). */
  check?: POP_CHECK_CONST | string
  /** False removes the cross that closes the question. */
  showClose?: boolean
  /** With 1, there is only the button to agree. */
  buttonNum?: number
  /** The captions of the buttons, in place of 确定 and 取消. */
  okStr?: string
  cancelStr?: string
  /** Whether the second button does something, too. Closing the question by its cross then presses neither button. */
  isChoice?: boolean
}

/** A question. If its text contains names that players chose, the caller has to escape them. */
export interface PopRequest {
  msg: string
  /** Called when the player agrees. */
  sureFunc: () => void
  /** Called when he declines. */
  cancellFunc?: (() => void) | undefined
  /** Called when the question is closed by its cross. By default, `cancellFunc` is called. */
  leaveFunc?: (() => void) | undefined
  param?: PopParam | undefined
  /** The button that the player has pressed, if the question follows from that. */
  from?: Node | undefined
  /** Ends the wait of that button, if the question is never answered. */
  endWait?: (() => void) | undefined
}

/** The map of the Moon Island (苍月岛). */
const ISLAND_MAP = 'm18011'

type PopKey = POP_CHECK_CONST | string | undefined

/** The key under which the player can turn the question off. Undefined if he can't: an empty text is no key. */
export const turnOffKey = (param: PopParam | undefined): PopKey => param?.check || undefined

/** Whether a row of the help table is for the player's level. */
export const isOffered = (help: Help): boolean => {
  const { level } = GameAPI.me
  return level >= help.minLv && level <= help.maxLv
}

/** Shows all questions to the player: one at a time, while the others wait for their turn. */
export class PopManager {
  /** The waiting questions, the oldest first. */
  static readonly waitPopList: PopRequest[] = []
  /** The keys of the questions that the player has turned off during this login. */
  static readonly noTipSet = new Set<PopKey>()

  /**
   * Asks a question, and calls `sureFunc` if the player agrees. It is skipped if he has turned it off, and isn't added
   * to the queue twice.
   */
  static openPop(msg: string, sureFunc: () => void, param: PopParam = {}): void {
    if (PopManager.hasCheckType(turnOffKey(param))) {
      sureFunc()
      return
    }
    if (isOpen() && PopManager.hasWaitPop(msg)) return
    // the button that was pressed waits for the player's answer, and then for the server's answer to the request that
    // follows
    const endWait = press.hold()
    const answer = (work?: () => void) =>
      press.partOfPress(() => {
        endWait?.()
        work?.()
      })
    const request: PopRequest = {
      msg,
      sureFunc: answer(sureFunc),
      cancellFunc: answer(param.onCancel),
      leaveFunc: answer(param.isChoice ? undefined : param.onCancel),
      param,
      from: press.node ?? undefined,
      endWait,
    }
    if (isOpen()) PopManager.waitPopList.push(request)
    else open(request)
  }

  /** Shows a message with a single button. */
  static tell(msg: string): void {
    PopManager.openPop(msg, () => {}, { buttonNum: 1 })
  }

  /**
   * Asks a question that doesn't follow from a press. It waits until the player has time for it. `onCancel` isn't called
   * here.
   */
  static offerPop(msg: string, sureFunc: () => void, param?: PopParam): void {
    const request: PopRequest = { msg, sureFunc, param }
    UIManager.instance?.offerPanel(PANEL_ID.CommonPop, { openPars: request })
  }

  /** Called when the player enters another map. Removes questions that belong to things which no longer exist. */
  static dropOldQuestions(): void {
    // A hidden button on the main screen is no longer of use, so its question isn't, either. Elsewhere it may be part of a
    // menu, which the press itself has hidden.
    dropQuestions(from => !from.isValid || (isOnMainScreen(from) && !from.running))
  }
  /** Called when a fight has ended. Removes questions from the main screen, such as whether to leave the fight. */
  static dropFightQuestions(): void {
    dropQuestions(isOnMainScreen)
  }

  /** Shows the next question in the queue. */
  static showNextPop(): void {
    if (isOpen() || !UIManager.instance) return
    const next = PopManager.waitPopList.shift()
    if (next) open(next)
  }
  /** Whether a question is waiting in the queue. */
  static hasWaitPop(msg: string): boolean {
    return PopManager.waitPopList.some(request => request.msg === msg)
  }

  /** Whether the player has turned a question off. */
  static hasCheckType(key: PopKey): boolean {
    return key !== undefined && PopManager.noTipSet.has(key)
  }
  /** Turns a question off, until the next login. */
  static addNoTip(key: PopKey): void {
    PopManager.noTipSet.add(key)
  }
  /** Turns a question on again. */
  static delNoTip(key: PopKey): void {
    PopManager.noTipSet.delete(key)
  }
  /** Turns all questions on again. */
  static resetNoTip(): void {
    PopManager.noTipSet.clear()
  }

  // --- rules and help ---

  /** Shows the rules of a feature. A second call closes them. */
  static openRule(msg: string, title = '提示'): void {
    UIManager.instance?.showOrHidePanel(PANEL_ID.RulePop, { msg, title })
  }

  /** Shows how to get an item, if there is any help for the player's level. */
  static openHelp(itemId: string | number): void {
    const help = DataAPI.getGameHelpCfgByItemId(itemId)
    if (!help) return
    const showDay = help.shopId === undefined ? 0 : DataManager.getData('ShopCfg', help.shopId)?.showDay
    if (showDay && ServerTimeUtils.getOpenServerDay() < showDay)
      msgManager.showMsg(`开服第${showDay}天可购买`, MsgType.MOUSE_POS)
    else if (isOffered(help)) UIManager.instance?.showPanel(PANEL_ID.HelpPop, help)
  }

  /**
   * Shows the remedy that a row of the error table names: "help,<item id>" or "recharge". Returns true if a question
   * now tells the player what he lacks, so that the error's own text isn't needed.
   */
  static openError(remedy: string): boolean {
    const [kind, itemId = ''] = remedy.split(',')
    if (kind === 'help') PopManager.openHelp(itemId)
    if (kind !== 'recharge' || !isPayingOpen()) return false
    const param = { okStr: '确 认', cancelStr: '取 消' }
    const goToRecharge = () => {
      // if the shop were open on another page, the command would only close it
      UIManager.instance?.closePanel(PANEL_ID.ShopPanel)
      CmdUtils.openRecharge()
    }
    PopManager.openPop(Lang.recharge, goToRecharge, param)
    return true
  }

  // --- messages of the connection and the server ---

  /** Asks the player to restart the game, because it can't continue. */
  static offerReload(text: string): void {
    PopManager.openPop(text, GameUtils.reloadGame, { buttonNum: 1, showClose: false })
  }

  /** Shows or hides the call to a fight on the Moon Island, whose button sends the player there. */
  static openCangYueDao({ x, y }: GodPlace): void {
    const command = { cmd: ['gotofight'], pars: [ISLAND_MAP, String(x), String(y)] }
    UIManager.instance?.showOrHidePanel(PANEL_ID.CangYueDaoPop, command)
  }

  /** Celebrates the player's first partner in a window of its own. */
  static showPetGet(partner: { lv: number; skinlist: readonly unknown[] }): void {
    const isFirst = partner.lv === 1 && !partner.skinlist.length
    if (!isFirst) return
    const ui = UIManager.instance
    // makes room for the new window. The card with a new item isn't pressed away, since that would decline all offers: it
    // gives way by itself, and comes back
    if (ui?.front && isWindow(ui.front)) ui.closePanel(ui.front)
    ui?.showPanel(PANEL_ID.PetGetPop)
  }
}

const isOpen = (): boolean => UIManager.instance?.checkPanelIsOpend(PANEL_ID.CommonPop) ?? false
const open = (request: PopRequest): void => UIManager.instance?.showPanel(PANEL_ID.CommonPop, request)
const isOnMainScreen = (node: Node): boolean => node.isWithin(UIManager.instance?.BottomUILayer)
/** Removes questions that follow from a press on certain nodes. */
function dropQuestions(isObsolete: (from: Node) => boolean): void {
  const isDropped = ({ from }: PopRequest) => from !== undefined && isObsolete(from)
  const { waitPopList } = PopManager
  for (const request of waitPopList.filter(isDropped)) {
    waitPopList.splice(waitPopList.indexOf(request), 1)
    request.endWait?.()
  }
  const current = UIManager.instance?.getPanelInfo(PANEL_ID.CommonPop)?.openPars as PopRequest | undefined
  if (current && isDropped(current)) UIManager.instance?.closePanel(PANEL_ID.CommonPop)
}
