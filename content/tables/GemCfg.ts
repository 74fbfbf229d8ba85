// What the gems of divine gear (神装宝石) give: attributes or a buff.
import { allStones } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'GemCfg',
  { key: (_row, i) => allStones[i]?.id ?? '', references: { buffId: 'BuffWordsCfg' } },
  allStones.map(stone =>
    'buff' in stone ? { buffId: stone.buff.id } : { magics: [stone.magic[0]], magicsPars: [stone.magic[1]] },
  ),
)
