import { stones } from '../godly'
import { rows } from '../rows'

export default rows(
  'GemCfg',
  { key: (_row, i) => stones[i]?.id ?? '' },
  stones.map(({ magic: [id, value] }) => ({ magics: [id], magicsPars: [value] })),
)
