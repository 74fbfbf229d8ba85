// The buff that shows while the healing spell (治疗术) works.
import { HEALING_BUFF } from '../combat/healing'
import { rows } from '../rows'

export default rows('BuffCfg', { references: { id: 'BuffWordsCfg' } }, [
  { id: HEALING_BUFF, icon: '13070', showToOther: 1 },
])
