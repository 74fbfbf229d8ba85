export { MainRightBottom as default } from '../../../MainRightBottom'
