import { ProtoId } from '../../../protocol/ids'
import { CostPage } from './CostPage'
import { canBore } from './workshops'

/** Bores the one hole that a piece can have. */
export default class GodEquipDkView extends CostPage {
  protected readonly deed = 2
  protected readonly prices = 'GodHoleCostCfg'
  protected readonly ask = ProtoId.C_563
  protected readonly isFor = canBore
}
