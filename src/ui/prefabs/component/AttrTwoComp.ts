export { AttrTwoComp as default } from '../../AttrTwoComp'
