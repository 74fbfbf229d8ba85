export { GoodsCostComp as default } from '../../GoodsCostComp'
