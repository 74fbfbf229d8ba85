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
import { floorNow, freeRolls, goUp, nextGolden, nextRoll, towerAttributes } from './dice'

/** The error code for too few charms. */
const TOO_FEW_CHARMS = 6
const NO_MORE = '今日的骰子已用完，明日再来'
const SIDES = 6
/** The attributes on which the panel's prices depend. */
const shownAttributes = [...towerAttributes, ATT.attr_gold, ATT.attr_bind_gold]
/** Seconds for which a rolling die shows each side. */
const SIDE_SECONDS = 0.08
/** Seconds for which a die rolls. */
const ROLL_SECONDS = 1
/** Seconds from the result until the player moves up. */
const RESULT_SECONDS = 1
/** The kinds of dice in requests. */
const [USUAL, GOLDEN] = [0, 1]
/** The points in the request for a usual die, since the player can't choose them. */
const NO_CHOICE = -1

class Point extends Row<number> {
  readonly icon = this.sprite('icon')
  show(point: number): void {
    this.icon.changeSpriteFrameFromAtlas(`baoshita_dian${point}`)
  }
}

/** The panel with the two dice of the gem tower: a usual one, and a golden one whose points the player chooses. */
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

  /** The highest floor of the tower. */
  readonly maxTowerTotal = 100
  /** False while a die rolls or a question is open, and after the roll: the next floor opens a new panel. */
  canClick = true
  /** Whether the player can pay for a usual roll, and for a golden one. */
  putongStatus = false
  jinStatus = false
  /** The points that the player has chosen for the golden die; 0 for none. */
  curJinPoint = 0
  /** The points among which he can choose. */
  shaizi = [1, 2, 3, 4, 5, 6]
  /** The timers of the rolling die: the next side, and the end. */
  #sideTimer = 0
  #endTimer = 0
  /** The map on which the die was rolled. */
  #map = ''

  override onLoad(): void {
    super.onLoad()
    // on phones the panel is below the fight, otherwise beside it
    this.mark('aside', !ConfigAPI.isMobile)
    this.#showSide(SIDES)
    this.points.selectedCallBack = (_row, _index, _before, point) => point && this.#choose(point)
    EventProxy.create(this.node).addEvent(EventType.ATTR_CHANGE, changes => {
      if (shownAttributes.some(att => att in changes)) this.#showPrices()
    })
  }
  override draw(): void {
    this.#showPrices()
  }

  #showPrices(): void {
    const free = freeRolls()
    const { allGold: charms } = GameAPI.me
    /** "own charms/price", where the own ones are red if they are too few. */
    const textFor = (price: number) =>
      format(
        charms >= price ? Lang.baoshita_shaizitxt4 : Lang.baoshita_shaizitxt3,
        MyUtils.formatNum(charms),
        MyUtils.formatNum(price),
      )
    const [roll, golden] = [nextRoll(), nextGolden()]
    this.iconMoney1.active = free <= 0 && roll !== undefined
    if (free > 0) this.txtCost.text = format(Lang.baoshita_shaizitxt1, free)
    else this.txtCost.text = roll ? textFor(roll.money1) : '今日已用完'
    this.txtCost2.text = golden ? textFor(golden.money2) : '今日已用完'
    this.putongStatus = charms >= (roll?.money1 ?? 0)
    this.jinStatus = charms >= (golden?.money2 ?? 0)
  }

  // ---- the usual die ----

  #roll(): void {
    if (!this.canClick) return
    this.#closePoints()
    const price = nextRoll()
    if (!price) MsgManager.showErrorText(NO_MORE)
    else if (!this.putongStatus) MsgManager.showErrorByCode(TOO_FEW_CHARMS)
    else {
      this.canClick = false
      if (price.money1 > 0) this.#confirm(price.money1, () => this.#sendUsual())
      else this.#sendUsual()
    }
  }
  /** Asks whether the player wants to pay. */
  #confirm(price: number, roll: () => void): void {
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
    NetAPI.sendMsgCallBack(ProtoId.C_166, { kind: USUAL, point: NO_CHOICE }, (reply, result) => {
      if (result !== 0 || !reply) this.canClick = true
      // the player moves up even if the panel was closed meanwhile
      else if (this.isValid) this.#play(reply.points, reply.floor)
      else goUp(this.#map, RESULT_SECONDS)
    })
  }
  #play(points: number, floor: number): void {
    this.txtInfo.node.active = true
    this.txtInfo.text = Lang.baoshita_shaizitxt6
    this.mark('rolls', true)
    // the sides 1 to 6, again and again
    let side = points
    this.#sideTimer = TimeManager.doLoop(() => this.#showSide((++side % SIDES) + 1), SIDE_SECONDS)
    this.#endTimer = TimeManager.doOnce(() => {
      this.#stop()
      this.#showSide(points)
      this.txtInfo.text = `使用骰子掷出${points}点，进入${floor}层`
      goUp(this.#map, RESULT_SECONDS)
    }, ROLL_SECONDS)
  }
  #showSide(points: number): void {
    this.imgShaizi.changeSpriteFrameFromAtlas(`baoshita_white_dian${points}`)
  }
  #stop(): void {
    TimeManager.clearTimer(this.#sideTimer)
    TimeManager.clearTimer(this.#endTimer)
    this.#endTimer = 0
    this.mark('rolls', false)
  }
  /** If the panel closes while the die rolls, the player still moves up. */
  override preClose(): void {
    super.preClose()
    if (!this.#endTimer) return
    this.#stop()
    goUp(this.#map, RESULT_SECONDS)
  }

  // ---- the golden die ----

  /** Shows or hides the points to choose from, even while a die rolls: then `#choose` ignores the player's choice. */
  #offerPoints(): void {
    if (!nextGolden()) MsgManager.showErrorText(NO_MORE)
    else if (!this.jinStatus) MsgManager.showErrorByCode(TOO_FEW_CHARMS)
    else if (this.nodeSelect.active) this.#closePoints()
    else {
      this.nodeSelect.active = true
      // no more points than floors are left above the player
      const highest = Math.min(SIDES, this.maxTowerTotal - floorNow())
      this.shaizi = Array.from({ length: Math.max(0, highest) }, (_, i) => i + 1)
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
    this.#confirm(price.money2, () => {
      this.curJinPoint = point
      NetAPI.sendMsgCallBack(ProtoId.C_166, { kind: GOLDEN, point }, (_reply, result) => {
        // at once: a golden die doesn't roll
        if (result === 0) goUp(GameAPI.curMapId)
        else this.canClick = true
        if (this.isValid) this.#closePoints()
      })
    })
  }
}
