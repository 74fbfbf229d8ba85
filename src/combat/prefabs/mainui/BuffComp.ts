export { BuffComp as default } from '../../BuffComp'
