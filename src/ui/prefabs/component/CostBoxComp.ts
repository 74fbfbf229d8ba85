export { CostBoxComp as default } from '../../CostBoxComp'
