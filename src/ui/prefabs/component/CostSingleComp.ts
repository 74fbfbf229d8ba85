export { CostSingleComp as default } from '../../CostSingleComp'
