export { MsgFollowMouseComp as default } from '../../MsgFollowMouseComp'
