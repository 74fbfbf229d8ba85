import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import { UIBase } from '../../ui/panels/UIBase'
import BattleManager from './BattleManager'
import { Champion } from './Champion'
import { RankedRow } from './rows'

const NONE = '无'

/** Who stands highest on the ladder. */
export default class BattleRankView extends UIBase {
  static override readonly className: string = 'BattleRankView'

  readonly first = [1, 2, 3].map(place => this.part(`top/player_${place}`, Champion))
  readonly rows = this.list('list', RankedRow)
  readonly txtOwn = this.label('txtOwn')
  readonly txtTier = this.label('txtTier')

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.REFRE_BATTLE_RANK_LIST, () => this.#show())
  }
  override refresh(_params?: unknown): void {
    NetAPI.sendMsg(ProtoId.C_149)
  }

  #show(): void {
    const ranking = BattleManager.panelRankData
    if (!ranking) return
    const { dataMsg, list, paiMing, rank, level, star } = ranking
    const nameOf = BattleManager.getBattlePowerNameByStar
    this.rows.data = dataMsg.map(({ strValue, intValue2, intValue3, intValue4, intValue5 }) => ({
      place: intValue5,
      name: strValue,
      tier: nameOf(intValue2, intValue3, intValue4),
    }))
    this.txtOwn.text = `我的排名：${paiMing || NONE}`
    this.txtTier.text = `诸神段位：${paiMing ? nameOf(rank, level, star) : NONE}`
    for (const [i, champion] of this.first.entries())
      champion.show(list[i], GameUtils.getRealName(list[i]?.name ?? ''))
  }
}
