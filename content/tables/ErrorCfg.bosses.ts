// Hints about bosses (首领) and the activities around them.
import { MsgType } from '../../src/config/enums'
import { rows } from '../rows'
import { outcome } from './ErrorCfg.wars'

// over everything else on the screen
const pos = [MsgType.TOP_SAID]

export default rows('ErrorCfg', [
  { id: 'e_boss_back', code: 461, value: '您关注的p{0}已在p{1}重现！', pos },
  { id: 'e_boss_comes', code: 462, value: '血气惊动了p{0}，它现身于此！', pos },
  { id: 'e_patron_comes', code: 468, value: '财气引来了p{0}，它现身于此！', pos },
  { id: 'e_event_over', code: 464, value: '时辰已到，活动已经结束', pos },
  { id: 'e_event_place', code: 469, value: 'p{0}落幕，名列第p{1}名，奖励已寄出', ...outcome },
  { id: 'e_king_comes', code: 465, value: '黄金魔盗王现身了！', pos },
  { id: 'e_thieves_come', code: 477, value: '又一伙黄金魔盗来了！', pos },
  { id: 'e_thieves_paid', code: 478, value: '又一伙黄金魔盗来了！您本场已得金财，可助后来者一臂之力', pos },
  { id: 'e_boss_mark', code: 463, value: '红色地面即将遭袭，快离开！' },
])
