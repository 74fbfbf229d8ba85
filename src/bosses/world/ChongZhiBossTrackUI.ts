import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { SelfControl } from '../../combat/auto/SelfControl'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import type { Button } from '../../engine/page/Button'
import type { Label } from '../../engine/page/Label'
import type { RichLabel } from '../../engine/page/RichLabel'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { MOVE_TYPE } from '../../world/figures/CritterConst'
import { TrackPanel } from '../track/TrackPanel'

const EVENT = 'chongzhiboss'
/** The ids in `LangCfg` of the panel's texts. */
const [DESCRIPTION, NAME] = ['22', '23']
const { GREEN, RED, DEFAULT_MAIN } = COLOR_CONST
/** The kinds of counts: recharges towards both patrons at once, and towards each of them. */
const [ALL, FOR_A, FOR_B] = [1, 2, 3]

/** The parts of the panel about one of the bosses. */
interface Patron {
  txtName: Label
  txtState: RichLabel
  button: Button
  /** The cell where the boss appears. */
  at?: readonly [x: number, y: number] | undefined
}

/** The panel on the map of the patrons: two bosses who appear after enough recharges on the server. */
export default class ChongZhiBossTrack extends TrackPanel {
  static override readonly className: string = 'ChongZhiBossTrack'

  protected override readonly asks = [ProtoId.C_117]
  readonly txt_desc = this.rich('txt_desc')
  readonly txt_count = this.label('txt_count')
  readonly a: Patron = {
    txtName: this.label('txt_nameA'),
    txtState: this.rich('txt_stateA'),
    button: this.button('btn_attackA', () => this.#goTo(this.a)),
  }
  readonly b: Patron = {
    txtName: this.label('txt_nameB'),
    txtState: this.rich('txt_stateB'),
    button: this.button('btn_attackB', () => this.#goTo(this.b)),
  }
  /** Whether the names and cells of the bosses are known from the first message. */
  #isKnown = false

  override onLoad(): void {
    super.onLoad()
    this.showPicture(EVENT)
    const text = (id: string) => DataManager.getData('LangCfg', id)?.value
    const [description, name] = [text(DESCRIPTION), text(NAME)]
    if (description) this.txt_desc.text = HtmlUtils.setColor(String(description), DEFAULT_MAIN)
    if (name) this.title.text = String(name)
    this.follow(ProtoId.S_117, state => this.#show(state))
  }
  /** Also closes the panel if it was opened as a window. */
  override onDestroy(): void {
    super.onDestroy()
    UIManager.instance?.closePanel(PANEL_ID.ChongZhiBossTrack)
  }

  #show({ bossAId, bossBId, bossAAlive, bossBAlive, countList }: Message<'RechargeBossResponse'>): void {
    if (!this.#isKnown) {
      this.#isKnown = true
      this.#introduce(this.a, bossAId)
      this.#introduce(this.b, bossBId)
    }
    const count = (kind: number): string => {
      const { now = 0, needed = 0 } = countList.find(entry => entry.kind === kind) ?? {}
      return `${now}/${needed}`
    }
    this.txt_count.text = count(ALL)
    this.#showState(this.a, bossAAlive, count(FOR_A))
    this.#showState(this.b, bossBAlive, count(FOR_B))
  }
  #introduce(patron: Patron, id: string): void {
    const { name = '', referPoints } = DataManager.getData('MonsterCfg', id) ?? {}
    patron.txtName.text = name
    const [x, y] = referPoints?.[0] ?? []
    if (x !== undefined && y !== undefined) patron.at = [Number(x), Number(y)]
  }
  #showState({ txtState, button }: Patron, isThere: boolean, count: string): void {
    const text = HtmlUtils.setColor(isThere ? '已出现' : `未出现 (${count})`, isThere ? GREEN : RED)
    txtState.text = HtmlUtils.addOutline(text)
    button.node.active = isThere
  }

  #goTo({ at }: Patron): void {
    if (at)
      SelfControl.startAutoMoveToMap(GameAPI.curMapId, at[0], at[1], MOVE_TYPE.move_to_pos, {
        cmd: 'autofight',
      })
  }
}
