import type { ProtoId } from '../../../protocol/ids'
import { DateDisplay, DateUtils } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TimeManager } from '../../core/TimeManager'
import { Row } from '../../engine/page/View'
import { pfManger } from '../../needs/pfManger'
import { MsgManager } from '../notices/MsgManager'
import { UIPanel } from '../panels/UIPanel'
import { apply, type GmCommand, gmData, lastText } from './gmCommands'

/** Whether the player may set the server's clock: never on public servers. */
const canSetTime = (): boolean => pfManger.isDebugPlat() && (GameAPI.me.gm === 1 || pfManger.isTestRoot())

class GmRow extends Row<GmCommand> {
  readonly txt_name = this.label('txt_name')
  readonly txt_desc = this.label('txt_desc')
  readonly txtInput = this.edit('txtInput')
  readonly btnUse = this.button('btnUse', () => this.#use())

  override onLoad(): void {
    this.txtInput.onEnter(() => this.btnUse.node.active && this.#use())
  }
  #use(): void {
    apply(this.data.gm, this.txtInput.text)
  }

  show({ name, gm, desc = '' }: GmCommand): void {
    this.txt_name.text = name
    this.txt_desc.text = desc
    const fixedText = this.#fixedTextOf(gm)
    this.txtInput.text = fixedText ?? lastText(gm)
    this.btnUse.node.active = fixedText === null || (gm === 'gmdate' && canSetTime())
  }

  /** The text of the two rows that show something themselves; null for all others. */
  #fixedTextOf(gm: string): string | null {
    if (gm === 'showMyId') return GameAPI.selfId
    if (gm !== 'gmdate') return null
    return canSetTime()
      ? DateUtils.formatTime2Date(ServerTimeUtils.getSvrTime(), DateDisplay.DISPLAY_11)
      : `外网不支持修改时间  ID:${GameAPI.selfId}`
  }
}

/** The console for game masters and developers: sends commands and any request to the server. */
export default class GmPanel extends UIPanel {
  readonly listGm = this.list('listGm', GmRow)
  readonly txt_time = this.label('txt_time')
  readonly txt_open = this.label('txt_open')
  readonly edit_id = this.edit('edit_id')
  readonly edit_parma = this.edit('edit_parma')
  readonly btn_send = this.button('btn_send', () => this.onSendBtnClick())
  timerId = -1

  override onLoad(): void {
    super.onLoad()
    MyLog.log(GameAPI.selfId)
    for (const box of [this.edit_id, this.edit_parma]) box.onEnter(() => this.onSendBtnClick())
    this.#showTime()
    this.txt_open.text = `开服时间：${DateUtils.formatTime2Date(ServerTimeUtils.openServerTime)}`
    this.timerId = TimeManager.doLoop(() => this.#showTime(), 1)
  }
  override refresh(): void {
    this.listGm.data = gmData
  }
  /** Stays empty: most commands update all windows, which would disturb typing the next one. */
  override draw(): void {}
  override preClose(): void {
    TimeManager.clearTimer(this.timerId)
    this.timerId = -1
  }

  #showTime(): void {
    const now = ServerTimeUtils.getSvrTime()
    const day = ServerTimeUtils.getOpenServerDay()
    this.txt_time.text = `${DateUtils.formatTime2Date(now)} 开服第${day}天(周${DateUtils.getWeek(now)})`
  }

  /** Sends the request with the typed id. Its body is typed as JSON. */
  onSendBtnClick(): void {
    const id = Number(this.edit_id.text)
    if (!id) return
    let body: object | undefined
    try {
      if (this.edit_parma.text) body = JSON.parse(this.edit_parma.text)
    } catch {
      MsgManager.showErrorText('参数不是正确的JSON')
      return
    }
    NetAPI.sendMsg(id as ProtoId, body as never)
  }
}
