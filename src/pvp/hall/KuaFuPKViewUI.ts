import './hallPages.css'
import { ActivityPage, type ActivityState } from '../../activities/pages/ActivityPage'
import { RewardCell } from '../../activities/pages/RewardRow'
import type { SubActiveRow } from '../../activities/tables'
import { DataManager } from '../../config/DataManager'
import { ACTIVE_STATUS } from '../../config/enums'
import { GameUtils } from '../../core/GameUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import RoleModelComp from '../../world/figures/RoleModelComp'
import BattleManager from '../battle/BattleManager'

/** The title of the champion. */
const TITLE = 'jjsy01'

/** The page of the activity that rewards victories in the arenas, with the figure of a season's champion. */
export default class KuaFuPKView extends ActivityPage {
  static override readonly className: string = 'KuaFuPKView'

  readonly itemList = this.list('itemList', RewardCell)
  readonly usermodel = this.part('usermodel', RoleModelComp)
  readonly effect_title = this.part('effect_title', EffectUIComp)
  readonly txtWins = this.label('txtWins')
  readonly btnGet = this.button('btnGet', () => this.#row && this.claim(this.#row))
  readonly btnGo = this.button('btnGo', () => UIManager.instance?.showPanel(PANEL_ID.BattlePanel))
  #row: SubActiveRow | undefined

  override draw(): void {
    super.draw()
    const worn = (part: string) => GameUtils.getFashionShowId(BattleManager.getBattleConstStr(part))
    const look = { clothId: worn('fashionId'), weaponId: worn('weaponId') }
    this.usermodel.showOnly(look)
    this.effect_title.play(DataManager.getData('TitleCfg', TITLE)?.resId ?? 0)
  }

  protected override onState(state: ActivityState): void {
    super.onState(state)
    this.#showWins()
  }
  protected override drawRows([row]: readonly SubActiveRow[]): void {
    this.#row = row
    this.itemList.data = [...(row?.awardMagicPars ?? [])]
    this.btnGet.node.active = row !== undefined && this.statusOf(row) === ACTIVE_STATUS.Active_CanGet
    this.#showWins()
  }
  #showWins(): void {
    const target = this.#row?.conditionMagicPars?.[0]?.[0] ?? ''
    this.txtWins.text = `${this.count || 0}/${target}`
  }
}
