// The buff of players who have cleared the whole sky tower (通天纹).
import { PATTERN } from '../../src/bosses/sky/pattern'
import { PATTERN_GAIN } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows('BuffCfg', { references: { id: 'BuffWordsCfg' } }, [
  { id: PATTERN.buff, icon: '14101', showToOther: 1, showlv: 1, attack: PATTERN_GAIN },
])
