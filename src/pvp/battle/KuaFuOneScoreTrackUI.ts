import type { Message } from '../../../protocol/codec'
import { GameAPI } from '../../core/GameAPI'
import { ComponentBase } from '../../ui/panels/UIBase'
import BattleManager from './BattleManager'
import { ScoreTrack } from './ScoreTrack'

class Duelist extends ComponentBase {
  static override readonly className: string = 'Duelist'

  readonly txt_name = this.label('LabelHScroll/txt_name')
  readonly txt_power = this.label('txt_power')
  readonly txt_resur = this.label('txt_resur')

  show({ name, rank, level, lives, star }: Message<'DuelFighter'>): void {
    this.txt_name.text = name
    this.txt_power.text = BattleManager.getBattlePowerNameByStar(rank, level, star)
    this.txt_resur.text = lives
  }
}

/** The panel in a duel (王者对决): both players, and how often each can still revive. */
export default class KuaFuOneScoreTrack extends ScoreTrack {
  static override readonly className: string = 'KuaFuOneScoreTrack'

  protected readonly heading = '王者对决'
  protected override readonly durationKey = 'game_time_1'
  readonly mine = this.part('mine', Duelist)
  readonly other = this.part('other', Duelist)

  protected drawStandings(): void {
    for (const row of BattleManager.duelists)
      (row.name === GameAPI.me.origanlName ? this.mine : this.other).show(row)
  }
}
