export { AttrBaseComp as default } from '../../AttrBaseComp'
