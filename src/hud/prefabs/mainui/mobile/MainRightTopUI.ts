export { MainRightTop as default } from '../../../MainRightTop'
