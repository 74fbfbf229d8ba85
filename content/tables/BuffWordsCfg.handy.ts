// The names and descriptions of the buffs of the two talismans (御风符, 金刚符).
import { GUARD, WHIRL } from '../items/handy'
import { rows } from '../rows'

export default rows('BuffWordsCfg', { references: { id: 'BuffCfg' } }, [
  { id: WHIRL.buff, name: '御风', desc2: '怪物无法察觉，出手后现身' },
  { id: GUARD.buff, name: '金刚护体', desc2: `受到的伤害减少${GUARD.shield * 100}%` },
])
