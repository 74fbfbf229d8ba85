import { ProtoId } from '../../../protocol/ids'
import { MyUtils } from '../../core/MyUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'

/** Shown until the server has sent the code. */
const UNKNOWN = '********'

/** The window with the player's invitation code, with which friends can create a character on this server. */
export default class ViewInvitationCodePanel extends UIPanel {
  readonly invitationCode = this.label('invitationCode')

  override onLoad(): void {
    super.onLoad()
    this.click('btnCopy', () => this.onCopy())
    this._initView()
  }

  private _initView(): void {
    this.invitationCode.text = UNKNOWN
    this.request(ProtoId.C_784, null, reply => {
      this.invitationCode.text = reply.code
    })
  }

  onCopy(): void {
    const code = this.invitationCode.text
    if (code === '' || code === UNKNOWN) {
      MsgManager.showErrorText('没有可复制的邀请码')
      return
    }
    MyUtils.Copy(code)
    MsgManager.showDone('邀请码复制成功')
  }
}
