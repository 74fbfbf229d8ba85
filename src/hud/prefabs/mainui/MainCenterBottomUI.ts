export { MainCenterBottom as default } from '../../MainCenterBottom'
