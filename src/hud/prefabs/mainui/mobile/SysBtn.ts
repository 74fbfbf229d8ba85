export { SysBtn as default } from '../../../SysBtn'
