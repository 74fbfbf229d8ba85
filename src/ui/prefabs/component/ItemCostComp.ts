export { ItemCostComp as default } from '../../ItemCostComp'
