// Result codes and hints of the systems that make characters stronger (培养).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_points', code: 691, value: 'p{0}不足' },
  { id: 'e_turn', code: 689, value: '请先把前一个升满' },
  { id: 'e_star_low', code: 694, value: '对应星宿的星级不足' },
  { id: 'e_beast_low', code: 699, value: '圣兽的星级不足' },
  { id: 'e_regalia', code: 700, value: '需集齐此道的十件权器' },
  { id: 'e_star_times', code: 695, value: '星宿兑换次数不足' },
  { id: 'e_destiny_slots', code: 696, value: '没有空闲的命格部位' },
  { id: 'e_destiny_locked', code: 697, value: '该命格已锁定' },
  { id: 'e_destiny_none', code: 698, value: '没有可以吞噬的命格' },
  { id: 'e_destiny_room', code: 701, value: '命格背包空间不足，请先吞噬或扩充' },
  { id: 'e_destiny_hunted', code: 702, value: '猎得的命格已放满，请先拾取或吞噬' },
  { id: 'e_mirror_room', code: 703, value: '宝鉴背包空间不足，请先取出其中的物品' },
  { id: 'e_spirit_room', code: 704, value: '器灵背包空间不足，请先回收多余的器灵' },
  {
    id: 'e_frenzy_lost',
    code: 690,
    value: '狂暴之力被对方击散',
    pos: [MsgType.CENTER_BOTTOM],
    time: 6_000,
  },
  { id: 'e_lives_need', code: 692, value: '需要达到p{0}转' },
])
