export { MainRightTop2 as default } from '../../MainRightTop2'
