import { workshops } from '../godly'
import { rows } from '../rows'
import { npc } from './NpcCfg'

// The masters of divine gear, each near the camp of a land.

const smith = 603111
const places = [
  [30, 58],
  [86, 15],
  [22, 15],
  [29, 50],
  [38, 61],
  [16, 17],
  [76, 80],
  [16, 14],
] as const
const names = '欧冶子 风胡子 木灵子 雷火翁 守陵人 金沙客 寒铁翁 沧海叟'.split(' ')

export default rows(
  'NpcCfg',
  { points: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } },
  workshops.map(({ npc: id, system }, i) => {
    const [x, y] = places[i] ?? places[0]
    return npc(id, `神匠·${names[i]}`, smith, x, y, `f_${system}`, { title: '神装工坊' })
  }),
)
