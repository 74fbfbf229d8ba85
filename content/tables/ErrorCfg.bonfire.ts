// Result codes and hints of the bonfire in the desert (大漠篝火).
import { rows } from '../rows'
import { outcome } from './ErrorCfg.wars'

export default rows('ErrorCfg', [
  { id: 'e_fire_far', code: 5841, value: '请走到篝火旁再投' },
  { id: 'e_fire_none', code: 5842, value: '火把不足，先去拾些引火草吧' },
  { id: 'e_fire_full', code: 5843, value: '火把已拿不下了，先投入篝火吧' },
  { id: 'e_fire_idle', code: 5844, value: '篝火已尽。下次添上一把火，便有谢礼', ...outcome },
])
