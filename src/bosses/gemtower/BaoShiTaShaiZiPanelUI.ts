import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import { POP_CHECK_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { ConfigAPI } from '../../core/ConfigAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { MyUtils } from '../../core/MyUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { TimeManager } from '../../core/TimeManager'
import { Row } from '../../engine/page/View'
import { MsgManager } from '../../ui/notices/MsgManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { PopManager } from '../../ui/questions/PopManager'
import { climb, floorNow, freeRolls, goUp, nextGolden, nextRoll } from './dice'

const POOR = 6
const NO_MORE = '今日的骰子已用完，明日再来'
const SIDES = 6
const shown = [...climb, ATT.attr_gold, ATT.attr_bind_gold]
/** Seconds: each face of a rolling die, all of them, and for the eye to take in what it was. */
const [FACE, ROLLS, READ] = [0.08, 1, 1]
const [USUAL, GOLDEN] = [0, 1]

class Point extends Row<number> {
  readonly icon = this.sprite('icon')
  show(point: number): void {
    this.icon.changeSpriteFrameFromAtlas(`baoshita_dian${point}`)
  }
}

/** The dice by which one climbs: one that falls as it likes, and one that obeys. */
export default class BaoShiTaShaiZiPanel extends UIPanel {
  static override readonly className: string = 'BaoShiTaShaiZiPanel'

  readonly txtCost = this.rich('txtCost')
  readonly txtCost2 = this.rich('txtCost2')
  readonly iconMoney1 = this.child('iconMoney1')
  readonly txtInfo = this.label('txtInfo')
  readonly imgShaizi = this.sprite('imgShaizi')
  readonly nodeSelect = this.child('nodeSelect')
  readonly points = this.list('nodeSelect/list', Point)
  readonly btnPutong = this.button('btnPutong', () => this.#roll())
  readonly btnGold = this.button('btnGold', () => this.#offerPoints())

  readonly maxTowerTotal = 100
  /** Until a roll is over there is no other. */
  canClick = true
  putongStatus = false
  jinStatus = false
  curJinPoint = 0
  shaizi = [1, 2, 3, 4, 5, 6]
  #faces = 0
  #end = 0
  /** Where the die was thrown. */
  #map = ''

  override onLoad(): void {
    super.onLoad()
    this.mark('aside', !ConfigAPI.isMobile)
    this.#face(SIDES)
    this.points.selectedCallBack = (_row, _index, _before, point) => point && this.#choose(point)
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (shown.some(att => att in changes)) this.#count()
    })
  }
  override draw(): void {
    this.#count()
  }

  #count(): void {
    const free = freeRolls()
    const { allGold: own } = GameAPI.me
    const priceOf = (price: number) =>
      format(
        own >= price ? Lang.baoshita_shaizitxt4 : Lang.baoshita_shaizitxt3,
        MyUtils.formatNum(own),
        MyUtils.formatNum(price),
      )
    const [roll, golden] = [nextRoll(), nextGolden()]
    this.iconMoney1.active = free <= 0 && roll !== undefined
    if (free > 0) this.txtCost.text = format(Lang.baoshita_shaizitxt1, free)
    else this.txtCost.text = roll ? priceOf(roll.money1) : '今日已用完'
    this.txtCost2.text = golden ? priceOf(golden.money2) : '今日已用完'
    this.putongStatus = own >= (roll?.money1 ?? 0)
    this.jinStatus = own >= (golden?.money2 ?? 0)
  }

  // ---- the one that falls as it likes ----

  #roll(): void {
    if (!this.canClick) return
    this.#closePoints()
    const price = nextRoll()
    if (!price) MsgManager.showErrorText(NO_MORE)
    else if (!this.putongStatus) MsgManager.showErrorByCode(POOR)
    else {
      this.canClick = false
      if (price.money1 > 0) this.#ask(price.money1, () => this.#sendUsual())
      else this.#sendUsual()
    }
  }
  #ask(price: number, roll: () => void): void {
    const release = () => {
      this.canClick = true
      this.points.select(-1)
    }
    PopManager.openPop(format(Lang.baoshita_shaizitxt5, price), roll, {
      onCancel: release,
      check: POP_CHECK_CONST.BAOSHI_SHAIZI_BUY,
    })
  }
  #sendUsual(): void {
    this.#map = GameAPI.curMapId
    NetAPI.sendMsgCallBack(ProtoId.C_166, { kind: USUAL, point: -1 }, (reply, result) => {
      if (result !== 0 || !reply) this.canClick = true
      // the climb happens with the window closed, too
      else if (this.isValid) this.#play(reply.points, reply.floor)
      else goUp(this.#map, READ)
    })
  }
  #play(points: number, floor: number): void {
    this.txtInfo.node.active = true
    this.txtInfo.text = Lang.baoshita_shaizitxt6
    this.mark('rolls', true)
    let side = points
    this.#faces = TimeManager.doLoop(() => this.#face((++side % SIDES) + 1), FACE)
    this.#end = TimeManager.doOnce(() => {
      this.#stop()
      this.#face(points)
      this.txtInfo.text = `使用骰子掷出${points}点，进入${floor}层`
      goUp(this.#map, READ)
    }, ROLLS)
  }
  #face(points: number): void {
    this.imgShaizi.changeSpriteFrameFromAtlas(`baoshita_white_dian${points}`)
  }
  #stop(): void {
    TimeManager.clearTimer(this.#faces)
    TimeManager.clearTimer(this.#end)
    this.#end = 0
    this.mark('rolls', false)
  }
  override preClose(): void {
    super.preClose()
    if (!this.#end) return
    this.#stop()
    goUp(this.#map, READ)
  }

  // ---- the one that obeys ----

  #offerPoints(): void {
    if (!nextGolden()) MsgManager.showErrorText(NO_MORE)
    else if (!this.jinStatus) {
      MsgManager.showErrorByCode(POOR)
      this.canClick = true
    } else if (this.nodeSelect.active) this.#closePoints()
    else {
      this.nodeSelect.active = true
      const most = Math.min(SIDES, this.maxTowerTotal - floorNow())
      this.shaizi = Array.from({ length: Math.max(0, most) }, (_, i) => i + 1)
      this.#drawPoints()
    }
  }
  #drawPoints(): void {
    this.points.data = this.shaizi
    this.points.select(-1)
  }
  #closePoints(): void {
    if (!this.nodeSelect.active) return
    this.nodeSelect.active = false
    this.curJinPoint = 0
    this.#drawPoints()
  }
  #choose(point: number): void {
    const price = nextGolden()
    if (!this.canClick || !price) return
    this.canClick = false
    this.#ask(price.money2, () => {
      this.curJinPoint = point
      NetAPI.sendMsgCallBack(ProtoId.C_166, { kind: GOLDEN, point }, (_reply, result) => {
        if (result === 0) goUp(GameAPI.curMapId)
        else this.canClick = true
        if (this.isValid) this.#closePoints()
      })
    })
  }
}
