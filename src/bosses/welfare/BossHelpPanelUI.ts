import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { UserConst } from '../../config/UserConst'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { Row } from '../../engine/page/View'
import { GuideManager } from '../../tasks/guide/GuideManager'
import { endCall, type Invitation } from '../../tasks/guide/invitations'
import { UIPanel } from '../../ui/panels/UIPanel'
import { setOutFor } from '../../world/map/mapTravel'
import { FIGHT, goToBoss, haveCountsChanged, limitOf } from './welfare'

/** How often the player is still paid for helping today. */
const helpsLeft = (): number => limitOf('fuLiAssistCount') - GameAPI.numberOf(ATT.net_fuliBossAssistCount)

/** A call for help in the list. */
interface Call {
  invitation: Invitation
  answer(): void
}
class CallRow extends Row<Call> {
  readonly txt_name = this.label('txt_name')
  readonly txt_content = this.rich('txt_content')
  readonly txt_reward = this.label('txt_reward')
  readonly btn_help = this.button('btn_help', () => this.data.answer())

  show({ invitation: { name, map_id } }: Call): void {
    const text = format(Lang.kuafu_bgxz_bagua, DataManager.getData('MapCfg', map_id)?.name ?? '')
    this.txt_name.text = GameUtils.getRealName(name)
    this.txt_content.text = HtmlUtils.addOutline(HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN))
    this.txt_reward.text = helpsLeft() > 0 ? `+${limitOf('fuLiAssistRewardGold')}灵符` : ''
  }
}

/** The window with the calls for help of guild members who fight a welfare boss. */
export default class BossHelpPanel extends UIPanel {
  static override readonly className: string = 'BossHelpPanel'

  readonly calls = this.list('list', CallRow)
  readonly txt_count = this.label('txt_count')
  /** The checkbox of a player who wants no calls for help. */
  readonly Toggle = this.toggle('Toggle', isOn =>
    UserConfigManager.setConfig(UserConst.setAssistKey, isOn ? 1 : 0),
  )

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent('HELP_CALLS', () => this.#fill())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (haveCountsChanged(changes)) this.#showCount()
    })
  }

  override draw(): void {
    this.#fill()
    this.#showCount()
    this.Toggle.isChecked = UserConfigManager.getConfigVal<number>(UserConst.setAssistKey, 0) === 1
  }
  #fill(): void {
    this.calls.data = GuideManager.getAssistYaoQingList().map(invitation => ({
      invitation,
      answer: () => this.#answer(invitation),
    }))
  }
  #showCount(): void {
    this.txt_count.text = `剩余协助次数：${helpsLeft()}次`
  }

  /** Goes to the caller. The call disappears from the list even if the server refuses. */
  #answer(invitation: Invitation): void {
    endCall(invitation.id)
    const body = { id: invitation.id, map: invitation.map_id }
    const isThere = GameAPI.curMapId === invitation.map_id
    // on arrival the player fights the boss at once
    const answer = isThere ? null : setOutFor(FIGHT)
    NetAPI.sendMsgCallBack(ProtoId.C_175, body, (_reply, result) => {
      answer?.(result)
      if (result !== 0) return
      if (isThere) goToBoss()
      if (this.isValid) this.closeSelf()
    })
  }
}
