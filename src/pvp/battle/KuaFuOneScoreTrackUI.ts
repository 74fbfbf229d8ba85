import { GameAPI } from '../../core/GameAPI'
import { ComponentBase } from '../../ui/panels/UIBase'
import BattleManager from './BattleManager'
import { ScoreTrack, type Standing } from './ScoreTrack'

class Duelist extends ComponentBase {
  static override readonly className: string = 'Duelist'

  readonly txt_name = this.label('LabelHScroll/txt_name')
  readonly txt_power = this.label('txt_power')
  readonly txt_resur = this.label('txt_resur')

  show({ strValue, intValue1, intValue2, intValue3, intValue4 }: Standing): void {
    this.txt_name.text = strValue
    this.txt_power.text = BattleManager.getBattlePowerNameByStar(intValue1, intValue2, intValue4)
    this.txt_resur.text = intValue3
  }
}

/** One against one: who fights, and how often each still comes back. */
export default class KuaFuOneScoreTrack extends ScoreTrack {
  static override readonly className: string = 'KuaFuOneScoreTrack'

  protected readonly heading = '王者对决'
  protected override readonly length = 'game_time_1'
  readonly mine = this.part('mine', Duelist)
  readonly other = this.part('other', Duelist)

  protected drawStandings(): void {
    const rows = BattleManager.mapRankData?.dataMsg ?? []
    for (const row of rows)
      (row.strValue === GameAPI.selfData?.origanlName ? this.mine : this.other).show(row)
  }
}
