export { AutoBox as default } from '../../AutoBox'
