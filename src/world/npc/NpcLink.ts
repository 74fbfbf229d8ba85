import type { Body, ReplyOf, RequestOf } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { COLOR_CONST } from '../../config/enums'
import { format } from '../../config/Lang'
import { CmdUtils } from '../../core/CmdUtils'
import { TimeDisplay } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { View } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { mayFollow } from '../../ui/panels/windows'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { MapManager } from '../map/MapManager'

/** A service of townspeople, behind one of their links. */
interface Service {
  /** Called when the window opens, for services that need more than a text. */
  show?(link: NpcLink): void
  tap(link: NpcLink, argument: string): void
}

const world = () => MapManager.getInstance()
const green = (text: string | number): string => HtmlUtils.setColor(text, COLOR_CONST.GREEN)
/** The countdown next to a link, in seconds. */
const COUNTDOWN = HtmlUtils.setColor('({0}s)', COLOR_CONST.BTN_NOMAL)
/** The charms that the link names as the price for not having to wait. The server decides what it really costs. */
const PRICE = 100
const WASH_FREE = '免费洗红名'

/** Travels to a map; the tables know this service by two names. */
const toMap: Service = { tap: (_link, map) => void world().flyByMapId(map) }

/** The services of townspeople, by their names in the design tables. */
const services: Record<string, Service> = {
  close: { tap: link => link.onDone() },
  open: {
    tap(_link, argument) {
      const [panel = '', parameter] = argument.split(',')
      if (mayFollow(['open', panel, parameter])) CmdUtils.openDlg(panel, parameter)
    },
  },
  enterMap: toMap,
  map: toMap,
  enterTransfer: { tap: (_link, transfer) => void world().flyByTransfer2(transfer) },
  /** Enters an instance map. */
  entercopymap: { tap: (_link, map) => world().enterMap(map) },

  /** Clears a red name: for free after a wait, or at once for charms. */
  hongming: {
    show(link) {
      const offerForFree = () => {
        link.text = WASH_FREE
        link.wait(0)
      }
      link.ask(ProtoId.C_789, null, reply => {
        const ms = Number(reply?.left ?? 0)
        if (ms <= 0) return offerForFree()
        link.text = format('消耗%d灵符清除CD', PRICE)
        link.wait(ms, offerForFree)
      })
    },
    tap(link) {
      const mustPay = link.cooldown > 0
      link.ask(ProtoId.C_788, { isHurried: mustPay ? 1 : 0 }, () => {
        if (!mustPay) return link.onDone()
        // the charms have only ended the wait: the next press clears the name
        link.text = WASH_FREE
        link.wait(0)
      })
    },
  },
  /** Heals the player. The countdown shows when the healer is ready again. */
  zhiliao: {
    show: link => link.ask(ProtoId.C_29, null, reply => link.wait(Number(reply?.left ?? 0))),
    tap: link =>
      link.ask(
        ProtoId.C_28,
        null,
        () => link.onDone(),
        // the message that the player was healed
        () => MsgManager.showError('e_so_zhiliao1'),
      ),
  },
  /** Pays the daily wage. */
  everyreward: {
    tap: link => link.ask(ProtoId.C_787, null, () => link.onDone()),
  },

  /** Changes the profession. */
  changejob: {
    show: link => (link.text = '转职'),
    tap(link) {
      link.onDone()
      UIManager.instance?.showPanel(PANEL_ID.ZhuanzhiPanel)
    },
  },
  /** Exchanges points of the secret realm for honour. */
  rongyu: {
    show: link => link.showHonour(),
    tap() {
      if (GameAPI.me.mijingScore <= 0) return
      NetAPI.sendMsgCallBack(ProtoId.C_183, null, (_reply, result) => {
        if (result === 0) MsgManager.showDone('兑换成功')
      })
    },
  },
  destroyItem: {
    show: link => (link.text = '物品销毁'),
    tap: () => UIManager.instance?.showPanel(PANEL_ID.DestroyItemPanel),
  },
}

/** A link in the window of a townsperson, for one of his services. */
export class NpcLink extends View {
  readonly rich_link = this.rich('rich_link')
  readonly txt = this.rich('txt')
  readonly #timer = this.part('txt', TimerComp)
  #service: Service | undefined
  #argument = ''
  /** The number of times that the link has been filled; it differs for each service. */
  #version = 0
  /** Ms until the service is free again. */
  cooldown = 0
  /** Called when the conversation is over. */
  onDone = (): void => {}

  override onLoad(): void {
    this.click('', () => this.#service?.tap(this, this.#argument))
  }

  /** Shows a service; without a text the link is hidden. */
  showFun(text = '', [kind = '', argument = '']: readonly string[] = []): void {
    this.#version++
    this.node.active = text !== ''
    this.text = text
    this.wait(0)
    this.#service = text && Object.hasOwn(services, kind) ? services[kind] : undefined
    this.#argument = argument
    this.#service?.show?.(this)
  }

  set text(text: string) {
    this.rich_link.text = HtmlUtils.addUnderline(green(text))
  }
  /** Shows the player's points from the secret realms, and the honour he has received for them. */
  showHonour(): void {
    const { mijingScore, duihuanRongyu } = GameAPI.me
    this.text = '积分兑换荣誉'
    this.rich_link.text += `（当前积分：${green(mijingScore)} 已兑换荣誉：${green(duihuanRongyu)}）`
  }

  /**
   * Sends a request. If the server accepts it, `always` is called; `done` only if the link still shows the same
   * service, since the window may have changed to another townsperson.
   */
  ask<I extends ProtoId>(
    id: I,
    body: Body<RequestOf<I>> | null,
    done: (reply?: ReplyOf<I>) => void,
    always = (): void => {},
  ): void {
    const version = this.#version
    NetAPI.sendMsgCallBack(id, body, (reply, result) => {
      if (result !== 0) return
      always()
      if (this.isValid && version === this.#version) done(reply)
    })
  }

  /** Shows a countdown next to the text; 0 removes it. */
  wait(ms: number, onEnd = (): void => this.wait(0)): void {
    this.cooldown = ms
    this.#timer.stop()
    this.txt.text = ''
    if (ms <= 0) return
    this.#timer.init({
      text: COUNTDOWN,
      // the seconds alone
      display: TimeDisplay.Display_9,
      onTick: left => (this.cooldown = left),
      onEnd,
    })
    this.#timer.countDown(ms)
  }
}
