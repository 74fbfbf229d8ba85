import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { Pfconst } from '../../platform/channel/Pfconst'
import { PfManger } from '../../platform/channel/PfManger'
import { MsgManager } from '../../ui/notices/MsgManager'
import { RisingLines } from '../../ui/notices/RisingLines'
import { PanelMoveComp } from '../../ui/panels/PanelMoveComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { type Choice, FoundRow, findPlayers, give, rewardsFor, showChoice, textOf } from './grants'
import type { LiveHelpRow } from './tables'

/** The numbers of the buttons for rewards. */
const PLACES = [1, 2, 3, 4, 5, 6, 7, 8]
/** The reward that raises the rate of drops. Drovan editions count how often it is given. */
const BOOST = '主播助力'

class GrantLines extends RisingLines {
  protected override readonly template = this.child('txtLog')
  protected override readonly mostShown = 4
  protected override readonly fade = 1
}

/** The boost window: it stays open while a streamer plays, and has a few rewards and the latest receivers. */
export default class LiveZhuLiPanel extends UIPanel {
  static override readonly className: string = 'LiveZhuLiPanel'

  readonly player_name = this.label('player_name')
  readonly editbox = this.edit('editbox', () => this.#lookFor())
  readonly btnSearch = this.button('btnSearch', () => this.#search())
  readonly nodeList = this.child('nodeList')
  readonly found = this.list('nodeList/list', FoundRow)
  readonly links = PLACES.map((place, i) => ({
    button: this.button(`txtLink${place}`, () => this.#give(this.datas[i])),
    txt: this.label(`txtLink${place}/txt`),
  }))
  readonly lines = this.part('lines', GrantLines)
  readonly txtCount = this.label('drovan/txtCount')
  datas: LiveHelpRow[] = []
  player_id = ''

  override onLoad(): void {
    super.onLoad()
    this.node.addComponent(PanelMoveComp)
    this.editbox.onEnter(() => this.#search())
    this.found.selectedCallBack = (_row, _index, _before, choice) => choice && this.#choose(choice)
    this.txtCount.text = GameAPI.DROVAN_COUNT
    this.child('drovan').active = PfManger.isDrovan
    this.#offer()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.LIVE_HELP_SEND_TARGET, choice => this.#choose(choice))
    events.addEvent(EventType.LIVE_HELP_DATA_ADD, grant =>
      this.lines.addLine(textOf(grant, '成功领取', '#64EA1A')),
    )
    // `LiveHelpPanel` has loaded its list, which includes the rewards that still wait here to be shown
    events.addEvent(EventType.LIVE_HELP_UPDATE_DATA, () => {
      this.lines.msgList.length = 0
    })
  }
  override refresh(): void {
    this.editbox.text = ''
    this.#forget()
    this.#showFound([])
  }
  /** Nothing to draw: the window only shows the typed name and the result of the search. */
  override draw(): void {}

  /** Shows the rewards of the player's edition on the buttons. Editions without any have the default ones here. */
  #offer(): void {
    const rewards = rewardsFor(Pfconst.pid)
    this.datas = rewards.length ? rewards : rewardsFor('default')
    for (const [i, { button, txt }] of this.links.entries()) {
      const reward = this.datas[i]
      button.node.active = reward !== undefined
      txt.text = reward?.reward_txt ?? ''
    }
  }

  // ---- the receiver ----

  /** Discards the chosen player. */
  #forget(): void {
    this.player_id = ''
    showChoice(this.player_name, '')
  }
  #choose({ id, name: fullName }: Choice): void {
    const name = GameUtils.getRealName(fullName)
    this.player_id = id
    showChoice(this.player_name, name)
    this.editbox.text = name
    this.#showFound([])
  }

  /** Typing another name discards the chosen player. */
  #lookFor(): void {
    this.#forget()
    if (this.editbox.text.trim()) this.#search()
    else this.#showFound([])
  }
  #search(): void {
    const { text } = this.editbox
    findPlayers(text, found => {
      // ignores late answers to a name that was typed before
      if (this.isValid && this.editbox.text === text) this.#showFound(found)
    })
  }
  #showFound(found: Choice[]): void {
    this.found.data = found
    this.found.selectedId = -1
    this.nodeList.active = found.length > 0
  }

  // ---- the rewards ----

  #give(reward: LiveHelpRow | undefined): void {
    if (!reward) return
    const name = this.player_name.text
    give(reward, this.player_id, () => {
      const isCounted = reward.reward_txt === BOOST && PfManger.isDrovan
      // at 0 the reward is still given, but without this text
      if (isCounted && GameAPI.DROVAN_COUNT > 0) {
        MsgManager.showDone(`${name}开启10%倍爆率加成，极品装备疯狂掉`)
        GameAPI.DROVAN_COUNT--
      }
      if (!this.isValid) return
      this.txtCount.text = GameAPI.DROVAN_COUNT
      this.#showFound([])
    })
  }
}
