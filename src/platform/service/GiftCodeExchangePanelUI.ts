import { ProtoId } from '../../../protocol/ids'
import { Lang } from '../../config/Lang'
import { NetAPI } from '../../core/net/NetAPI'
import { press } from '../../engine/press'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The window for gift codes (礼包码). The server's refusals are shown automatically. */
export default class GiftCodeExchangePanel extends UIPanel {
  readonly code = this.edit('edit')

  override onLoad(): void {
    super.onLoad()
    this.click('btnSure', () => this.#trade())
    this.code.onEnter(() => press.run(this.child('btnSure'), () => this.#trade()))
  }

  #trade(): void {
    const code = this.code.text.trim()
    if (!code) {
      MsgManager.showErrorText(Lang.edit_libaoma)
      return
    }
    NetAPI.sendMsgCallBack(ProtoId.C_312, { code }, (_reply, result) => {
      if (result !== 0) return
      MsgManager.showDone('兑换成功')
      this.closeSelf()
    })
  }
}
