export { BagCell as default } from '../../BagCell'
