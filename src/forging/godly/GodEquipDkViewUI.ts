import { ProtoId } from '../../../protocol/ids'
import { CostPage } from './CostPage'
import { canDrill, Work } from './workshops'

/** The page on which a hole is drilled into a piece. Each piece can have one. */
export default class GodEquipDkView extends CostPage {
  protected readonly work = Work.DRILL
  protected readonly prices = 'GodHoleCostCfg'
  protected readonly ask = ProtoId.C_563
  protected readonly isFor = canDrill
}
