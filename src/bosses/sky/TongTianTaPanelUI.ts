import { ProtoId } from '../../../protocol/ids'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { NetAPI } from '../../core/net/NetAPI'
import { mark } from '../../engine/page/PageSkin'
import ItemCell from '../../items/cells/ItemCell'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { hasWindow } from '../../ui/panels/windows'
import {
  checkTTTBossRewardRed,
  clearedLayers,
  DUE,
  getTTTMaxLevelCfg,
  LAYERS_SHOWN,
  landMissingFor,
  layerRow,
  lowestShown,
  ownAttack,
  TAKEN,
  towerState,
} from './sky'
import type { TongTianTaRow } from './tables'

const { RED, GREEN } = COLOR_CONST
/** The page of `VereDiPanel` with the lands of gods and demons. */
const LANDS_PAGE = 0
const open = (panel: PANEL_ID) => () => UIManager.instance?.showPanel(panel)

/** The window of the sky tower (通天塔): the player's next layer, with its reward and the attack that it takes. */
export default class TongTianTaPanel extends UIPanel {
  static override readonly className: string = 'TongTianTaPanel'

  readonly slots = Array.from({ length: LAYERS_SHOWN }, (_, i) => {
    const path = `Ta/currentTa_${i + 1}`
    return { node: this.child(path), name: this.label(`${path}/Name`), lock: this.child(`${path}/lock`) }
  })
  readonly txtLayer = this.label('txtLayer')
  readonly attack = this.child('attack')
  readonly txtAttack = this.label('attack/txtAttack')
  readonly txtOwn = this.label('attack/txtOwn')
  readonly txtUnlock = this.label('txtUnlock')
  readonly rewardTitle = this.child('rewardTitle')
  readonly rewards = this.list('rewards', RewardCell)
  readonly imgFinish = this.child('imgFinish')
  readonly txtLand = this.label('txtLand')
  readonly btnIn = this.button('btnIn', () => this.#challenge())
  readonly btuNext = this.button('btuNext', () =>
    UIManager.instance?.showPanel(PANEL_ID.VereDiPanel, LANDS_PAGE),
  )
  /** The daily prize for the first place in the ranking. */
  readonly cellFirst = this.part('cellFirst', ItemCell)
  readonly btnRank = this.button('btnRank', open(PANEL_ID.TongTianTaRankView))
  readonly btnBoss = this.button('btnBoss', open(PANEL_ID.TongTianTaBossAwardView))
  readonly btuAw = this.button('btuAw', open(PANEL_ID.TongTianTaAwardView))
  readonly box = this.sprite('btuAw/box')

  finished_layer = 0
  /** The layer that the player can enter now, or the highest one after he has cleared it. */
  cur_layer = 1
  /** The layer that the player unlocks by clearing `cur_layer`. */
  next_layer = 1
  /** The layers in the picture of the tower, from the lowest one. */
  show_layer: number[] = []
  max_layer = 0
  /** The row of `cur_layer`. */
  curdata: TongTianTaRow | undefined

  override onLoad(): void {
    super.onLoad()
    this.max_layer = getTTTMaxLevelCfg()
    // the Drovan edition has a darker picture, and advises no attack
    this.mark('dusk', PfManger.isDrovan)
    this.attack.active = !PfManger.isDrovan
    this.cellFirst.init(
      { id: String(DataManager.getGlobalInt('tongTianTaFristAward')) },
      { showBinded: false },
    )
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.TTT_REWARD_STATUS, () => this.#drawDue())
    events.addEvent(EventType.VEREDI_LEVEL_CHANGE, () => this.draw())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.vereDiAttackValue in changes || ATT.tongtianta_day_reward_status in changes) this.#drawDue()
    })
  }

  override draw(): void {
    const { max_layer: top } = this
    this.finished_layer = Math.min(clearedLayers(), top)
    const isDone = this.finished_layer >= top
    this.cur_layer = isDone ? this.finished_layer : this.finished_layer + 1
    if (!isDone) this.next_layer = this.cur_layer + 1
    this.curdata = layerRow(this.cur_layer)
    const lowest = lowestShown(this.cur_layer, top)
    this.show_layer = this.slots.map((_, i) => lowest + i)
    this.#drawTower(isDone)
    this.#drawLayer(isDone)
    this.#drawDue()
  }

  #drawTower(isDone: boolean): void {
    for (const [i, { node, name, lock }] of this.slots.entries()) {
      const layer = this.show_layer[i] ?? 0
      name.text = layer
      mark(node, 'current', layer === this.finished_layer + 1)
      // cleared layers are grey, but the whole tower shines after the last one
      mark(node, 'done', !isDone && layer <= this.finished_layer)
      lock.active = layer > this.cur_layer
    }
  }

  #drawLayer(isDone: boolean): void {
    const { vereDiAttack = 0, reward = [] } = this.curdata ?? {}
    this.txtLayer.text = this.cur_layer
    this.txtAttack.text = vereDiAttack
    this.txtUnlock.text = `挑战成功后可解锁${this.next_layer}层`
    this.txtUnlock.node.active = this.cur_layer < this.max_layer
    this.rewardTitle.active = this.rewards.node.active = !isDone
    this.rewards.data = isDone ? [] : reward
    this.imgFinish.active = isDone
    const land = landMissingFor(this.cur_layer)
    const mustReachLand = !isDone && land !== undefined
    this.txtLand.text = `请前往第${land}大陆挑战`
    this.txtLand.node.active = mustReachLand
    this.btuNext.node.active = mustReachLand && hasWindow(PANEL_ID.VereDiPanel)
    this.btnIn.node.active = !isDone && !mustReachLand
  }

  /** Draws what changes while the player looks on: his attack, the chest of the daily reward, and the red dots. */
  #drawDue(): void {
    const status = towerState()?.status
    const advised = this.curdata?.vereDiAttack ?? 0
    this.txtOwn.text = `（当前${ownAttack()}）`
    this.txtOwn.color = ownAttack() < advised ? RED : GREEN
    this.box.show({ icon: status === TAKEN ? 'open-treasure-chest' : 'locked-chest', color: '#f2c14e' })
    this.btuAw.mark('news', status === DUE)
    this.btnBoss.mark('news', checkTTTBossRewardRed())
    // not yet with exactly the advised attack, unlike the red dot of the tower itself
    this.btnIn.mark('news', ownAttack() > advised)
  }

  #challenge(): void {
    // the window from which the player may have come
    UIManager.instance?.closePanel(PANEL_ID.VereDiPanel)
    this.closeSelf()
    NetAPI.sendMsg(ProtoId.C_187, { layer: this.cur_layer })
  }
}
