import { box, KEY, prices, ROOM, ROUND } from '../events/hunts'
import { rows } from '../rows'

const values: Record<string, string | number> = {
  totalCount: `${box.id}:${ROUND}`,
  totalRound: `${box.id}:${box.rounds}`,
  lastItems: `${box.id}:${box.last.join(',')}`,
  costGold: prices.key,
  costitem: KEY,
  xunBaoBack: ROOM,
}
export default rows(
  'TianMingBaoXiaConstCfg',
  { key: ['key'] },
  Object.entries(values).map(([key, value]) => ({ id: key, key, value: String(value) })),
)
