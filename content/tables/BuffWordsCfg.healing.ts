import { MENDING } from '../combat/healing'
import { rows } from '../rows'

export default rows('BuffWordsCfg', { references: { id: 'BuffCfg' } }, [
  { id: MENDING, name: '治疗术', desc2: '每秒恢复生命' },
])
