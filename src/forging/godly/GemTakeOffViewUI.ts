import { ProtoId } from '../../../protocol/ids'
import { CostPage } from './CostPage'
import { holdsGem } from './workshops'

/** Takes a gem out of a piece. */
export default class GemTakeOffView extends CostPage {
  protected readonly deed = undefined
  protected readonly prices = 'GodGemCostCfg'
  protected readonly ask = ProtoId.C_565
  protected readonly isFor = holdsGem
}
