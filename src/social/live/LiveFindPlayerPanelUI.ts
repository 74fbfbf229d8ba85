import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { FoundRow, findPlayers } from './grants'

/** The window where a streamer searches for the player who gets a reward. */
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
  /** Nothing to draw: the window only shows the typed name and the result of the search. */
  override draw(): void {}

  #search(): void {
    findPlayers(this.editbox.text, found => {
      if (!this.isValid) return
      this.players.data = found
      if (!found.length) MsgManager.showErrorText('没有找到这位玩家')
    })
  }
}
