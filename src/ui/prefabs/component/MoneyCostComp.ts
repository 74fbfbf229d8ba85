export { MoneyCostComp as default } from '../../MoneyCostComp'
