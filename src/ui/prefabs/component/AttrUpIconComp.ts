export { AttrUpIconComp as default } from '../../AttrUpIconComp'
