// The smiths of divine gear (神匠), each near the camp of a ground.
import { workshops } from '../forging/godly'
import { rows } from '../rows'
import { npc } from './NpcCfg'

/** The cells of the smiths, one for each ground from the first on. */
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
/** The names and figures of the smiths, in the same order. */
const masters = [
  ['欧冶子', 603111],
  ['风胡子', 603135],
  ['木灵子', 603136],
  ['雷火翁', 603137],
  ['守陵人', 603138],
  ['金沙客', 603139],
  ['寒铁翁', 603140],
  ['沧海叟', 603141],
] as const

export default rows(
  'NpcCfg',
  { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } },
  workshops.map(({ npc: id, system }, i) => {
    const [x, y] = places[i] ?? places[0]
    const [name, figure] = masters[i] ?? masters[0]
    return npc(id, `神匠·${name}`, figure, x, y, `f_${system}`, { title: '神装工坊' })
  }),
)
