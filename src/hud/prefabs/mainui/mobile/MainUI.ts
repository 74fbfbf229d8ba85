export { MainMobile as default } from '../../../MainMobile'
