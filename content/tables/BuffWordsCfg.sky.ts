import { PATTERN } from '../../src/bosses/sky/pattern'
import { rows } from '../rows'
import { PATTERN_GAIN } from '../skyTower'

export default rows('BuffWordsCfg', { points: { id: 'BuffCfg' } }, [
  { id: PATTERN.buff, name: '通天纹', desc2: `通天增伤：伤害提高${PATTERN_GAIN * 100}%` },
])
