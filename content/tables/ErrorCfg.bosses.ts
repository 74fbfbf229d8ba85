import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'

// What is said of bosses, over everything else.
const pos = [MsgType.TOP_SAID]

export default rows('ErrorCfg', [
  { id: 'e_boss_back', code: 461, value: '您关注的p{0}已在p{1}重现！', pos },
  { id: 'e_boss_comes', code: 462, value: '血气惊动了p{0}，它现身于此！', pos },
  { id: 'e_boss_mark', code: 463, value: '地面泛红，便是首领将要出手之处，快些离开！', pos },
])
