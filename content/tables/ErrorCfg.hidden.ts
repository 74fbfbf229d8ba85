// Result codes and hints of hidden maps (隐境).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_map_rule', code: 9101, value: '进入此地需p{0}' },
  { id: 'e_hidden_over', code: 9102, value: '时限已到，隐藏地图将你送回' },
])
