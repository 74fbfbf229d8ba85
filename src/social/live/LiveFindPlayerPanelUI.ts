import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { FoundRow, findPlayers } from './grants'

/** Finds the player that a streamer wants to give something, and tells of the choice. */
export default class LiveFindPlayerPanel extends UIPanel {
  static override readonly className: string = 'LiveFindPlayerPanel'

  readonly editbox = this.edit('editbox')
  readonly btnSearch = this.button('btnSearch', () => this.#search())
  readonly btnCancel = this.button('btnCancel', () => this.closeSelf())
  readonly players = this.list('players', FoundRow)

  override onLoad(): void {
    super.onLoad()
    this.editbox.onEnter(() => this.#search())
    this.players.selectedCallBack = (_row, _index, _before, choice) => {
      if (!choice) return
      EventUtils.instance.emit(EventType.LIVE_HELP_SEND_TARGET, choice)
      this.closeSelf()
    }
  }
  override refresh(): void {
    this.editbox.text = ''
    this.players.data = []
  }
  /** It only has what the player writes and finds. */
  override draw(): void {}

  #search(): void {
    findPlayers(this.editbox.text, found => {
      if (!this.isValid) return
      this.players.data = found
      if (!found.length) MsgManager.showErrorText('没有找到这位玩家')
    })
  }
}
