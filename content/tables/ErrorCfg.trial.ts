// Result codes and hints of the trial tower (天关).
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_trial_floor', code: 466, value: '请先通过上一层' },
  { id: 'e_trial_keeper', code: 467, value: '守关者p{0}现身了！', pos: [MsgType.TOP_SAID] },
])
