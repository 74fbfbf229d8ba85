// The name and description of the buff of the healing spell (治疗术).
import { HEALING_BUFF } from '../combat/healing'
import { rows } from '../rows'

export default rows('BuffWordsCfg', { references: { id: 'BuffCfg' } }, [
  { id: HEALING_BUFF, name: '治疗术', desc2: '每秒恢复生命' },
])
