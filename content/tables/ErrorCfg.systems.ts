import { rows } from '../rows'

// What it takes to open a feature.
export default rows('ErrorCfg', [
  { id: 'e_so_lipin', value: '3级开启礼包兑换' },
  { id: 'e_so_yaoqing', value: '8级开启好友邀请' },
])
