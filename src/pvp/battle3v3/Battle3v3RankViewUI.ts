import { ProtoId } from '../../../protocol/ids'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameUtils } from '../../core/GameUtils'
import { NetAPI } from '../../core/net/NetAPI'
import BattleManager from '../battle/BattleManager'
import { RankingView } from '../battle/RankingView'

/** The ranking of the league of teams. */
export default class Battle3v3RankView extends RankingView {
  static override readonly className: string = 'Battle3v3RankView'

  protected readonly caption = '段位'
  protected override readonly showsSpecialGear = true

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.BATTLE_3V3_RANK_LIST, () => this.#drawRanking())
  }
  override draw(): void {
    NetAPI.sendMsg(ProtoId.C_949)
  }

  #drawRanking(): void {
    const ranking = BattleManager.battle3v3Rank
    if (!ranking) return
    const { getBattle3v3RankName: nameOf } = BattleManager
    this.show({
      rows: ranking.dataMsg.map(({ name, tier, place }) => ({
        place,
        name: GameUtils.getRealName2(name),
        tier: nameOf(tier),
      })),
      best: ranking.list.map(player => [player, GameUtils.getRealName2(player.name)]),
      place: ranking.paiMing,
      tier: nameOf(ranking.rank),
    })
  }
}
