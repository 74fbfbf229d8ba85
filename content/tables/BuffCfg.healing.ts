import { MENDING } from '../combat/healing'
import { rows } from '../rows'

export default rows('BuffCfg', { references: { id: 'BuffWordsCfg' } }, [
  { id: MENDING, icon: '13070', showToOther: 1 },
])
