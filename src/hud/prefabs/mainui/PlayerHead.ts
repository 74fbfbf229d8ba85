export { PlayerHead as default } from '../../PlayerHead'
