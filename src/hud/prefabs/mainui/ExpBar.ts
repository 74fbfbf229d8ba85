export { ExpBar as default } from '../../ExpBar'
