// The hunting grounds as destinations of the teleporter (传送使).
import { grounds } from '../grounds'
import { rows } from '../rows'

/** The tabs. Each has the grounds for players from its level on, up to that of the next tab. */
const tabs: [from: number, group: number, name: string][] = [
  [1, 2, '野外'],
  [71, 3, '险境'],
  [151, 4, '绝地'],
]

export default rows(
  'ChuanSongCfg',
  { references: { mapid: 'MapCfg' } },
  tabs.flatMap(([first, group, name], i) => {
    const end = tabs[i + 1]?.[0] ?? Number.POSITIVE_INFINITY
    const maps = grounds.filter(({ from }) => from >= first && from < end).map(({ map }) => map)
    const tab = maps.slice(0, 1).map(mapid => ({ mainName: name, mapid, transfer: [] }))
    const goals = maps.map(mapid => ({ mainName: '', mapid, transfer: [`t${mapid.slice(1)}`] }))
    return [...tab, ...goals].map((row, index) => ({ id: `${group}_${index}`, group, index, ...row }))
  }),
)
