import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import BattleManager from './BattleManager'
import { RankingView } from './RankingView'

/** The ranking of the league for single players. */
export default class BattleRankView extends RankingView {
  static override readonly className: string = 'BattleRankView'

  protected readonly caption = '诸神段位'

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.REFRE_BATTLE_RANK_LIST, () => this.#drawRanking())
  }
  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_149)
  }

  #drawRanking(): void {
    const ranking = BattleManager.panelRankData
    if (!ranking) return
    const { dataMsg, list, paiMing } = ranking
    const nameOf = BattleManager.getBattlePowerNameByStar
    this.show({
      rows: dataMsg.map(({ place, name, rank, level, star }) => ({
        place,
        name,
        tier: nameOf(rank, level, star),
      })),
      best: list.map(player => [player, GameUtils.getRealName(player.name)]),
      place: paiMing,
      tier: nameOf(ranking.rank, ranking.level, ranking.star),
    })
  }
}
