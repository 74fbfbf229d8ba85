// Result codes of the sky tower (通天塔).
import { rows } from '../rows'

export default rows('ErrorCfg', [
  { id: 'e_sky_layer', code: 671, value: '请先通过上一层' },
  { id: 'e_sky_land', code: 672, value: '请前往第p{0}大陆后再来挑战' },
  { id: 'e_sky_daily', code: 673, value: '今日没有可领取的奖励' },
  { id: 'e_sky_chest', code: 674, value: '尚未通过这一层，或奖励已领取' },
])
