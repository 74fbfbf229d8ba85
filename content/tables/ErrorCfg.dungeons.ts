// Result codes and hints of the cross-server dungeons (跨服副本) and their rooms.
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_room_gone', code: 1161, value: '房间已解散' },
  { id: 'e_room_any', code: 1162, value: '暂无合适的房间，不如自己创建一个' },
  { id: 'e_room_has', code: 1163, value: '请先退出当前房间' },
  { id: 'e_room_none', code: 1164, value: '您还没有加入房间' },
  { id: 'e_room_full', code: 1165, value: '房间已满员' },
  { id: 'e_room_fights', code: 1166, value: '当前房间正在战斗中' },
  { id: 'e_room_attack', code: 1167, value: '当前攻击要求不满足' },
  { id: 'e_room_lead', code: 1168, value: '非队长不可操作' },
  { id: 'e_room_ready', code: 1169, value: 'p{0}还未准备' },
  { id: 'e_room_busy', code: 1170, value: 'p{0}p{1}，暂时无法进入副本' },
  { id: 'e_room_slow', code: 1179, value: '队友久候未果，您已离开房间' },
  { id: 'e_room_name', code: 1171, value: '房间名需为1至p{0}个字，且不含特殊符号' },
  { id: 'e_room_level', code: 1172, value: '达到p{0}级方可挑战该副本' },
  { id: 'e_room_out', code: 1173, value: '您已被请离房间' },
  { id: 'e_room_lost', code: 1180, value: '连接中断期间，您已离开“p{0}”的房间' },
  { id: 'e_room_leads', code: 1174, value: 'p{0}成为了队长' },
  { id: 'e_room_over', code: 1175, value: '时间已到，副本挑战失败' },
  { id: 'e_room_helped', code: 1176, value: '今日奖励次数已用完，本次为助战' },
  { id: 'e_room_foe', code: 1177, value: 'p{0}现身了！', pos: [MsgType.TOP_SAID] },
])
