// Result codes of red packets (红包).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_hongbao_gone', code: 2191, value: '这份红包已被领完' },
  { id: 'e_hongbao_little', code: 2192, value: '红包余额不足，先去回收装备吧' },
])
