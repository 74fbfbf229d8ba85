import { ProtoId } from '../../../protocol/ids'
import { CostPage } from './CostPage'
import { holdsGem } from './workshops'

/** The page on which a gem is taken out of a piece. */
export default class GemTakeOffView extends CostPage {
  protected readonly work = undefined
  protected readonly prices = 'GodGemCostCfg'
  protected readonly ask = ProtoId.C_565
  protected readonly isFor = holdsGem
}
