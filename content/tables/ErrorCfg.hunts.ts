// Result codes of the treasure hunts (寻宝).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_hunt_room', code: 611, value: '寻宝仓库空位不足，请先提取或回收' },
  { id: 'e_hunt_over', code: 612, value: '宝匣已空，下期再来' },
  { id: 'e_hunt_paid', code: 613, value: '需当日任意充值可参与寻宝' },
])
