// The names and descriptions of the buffs that the gems of divine gear (神装宝石) give.
import { buffStones, buffText } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'BuffWordsCfg',
  { references: { id: 'BuffCfg' } },
  buffStones.map(stone => ({ id: stone.buff.id, name: stone.buff.name, desc2: buffText(stone) })),
)
