import { allStones } from '../forging/godly'
import { rows } from '../rows'

export default rows(
  'GemCfg',
  { key: (_row, i) => allStones[i]?.id ?? '', references: { buffId: 'BuffWordsCfg' } },
  allStones.map(stone =>
    'state' in stone
      ? { buffId: stone.state.id }
      : { magics: [stone.magic[0]], magicsPars: [stone.magic[1]] },
  ),
)
