// The name and description of the buff from the sky tower (通天纹).
import { PATTERN } from '../../src/bosses/sky/pattern'
import { PATTERN_GAIN } from '../bosses/skyTower'
import { rows } from '../rows'

export default rows('BuffWordsCfg', { references: { id: 'BuffCfg' } }, [
  { id: PATTERN.buff, name: '通天纹', desc2: `通天增伤：伤害提高${PATTERN_GAIN * 100}%` },
])
