// The hint when an experience pill (经验丹) ends.
import { rows } from '../rows'

export default rows('ErrorCfg', [{ id: 'e_pill_over', code: 6101, value: 'p{0}的药力已尽' }])
