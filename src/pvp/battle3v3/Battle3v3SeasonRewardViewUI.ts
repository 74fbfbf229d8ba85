import BattleManager from '../battle/BattleManager'
import BattleReward1View from '../battle/BattleReward1ViewUI'

/** The page with the prizes for the places in the league of teams at the end of a season. */
export default class Battle3v3SeasonRewardView extends BattleReward1View {
  static override readonly className: string = 'Battle3v3SeasonRewardView'

  protected override readonly constOf = BattleManager.getBattle3v3ConstStr
  protected override readonly table = 'Battle3v3SeasonRewardCfg'
  protected override readonly aboutText = 60
}
