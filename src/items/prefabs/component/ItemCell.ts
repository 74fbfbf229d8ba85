export { ItemCell as default } from '../../ItemCell'
