import type { Help } from '../../src/ui/tables'
import { grounds } from '../grounds'
import { materialOf, materials } from '../materials'
import { rows } from '../rows'
import { way } from '../story/tell'
import { type SystemId, systems } from '../systems'

// What growing systems feed on lies with the monsters of every land from their opening on. Of some there is more to tell.
const others: readonly SystemId[] = [
  'so_baoshi',
  'so_zbjinjie',
  'so_shenzhuang1',
  'so_xianqi',
  'so_shengshoushan',
]

export default rows(
  'HelpCfg',
  { points: { showId: 'ItemCfg' } },
  (Object.keys(materials) as SystemId[]).flatMap((system): Help[] => {
    const id = materialOf(system)
    const { opens } = systems[system]
    const ground = grounds.findLast(({ from }) => from <= opens)
    const [x, y] = ground?.places.hunts.at(-1) ?? []
    if (others.includes(system) || !ground || x === undefined || y === undefined) return []
    const getWay1: Help['getWay1'] = [
      [`击败${ground.name}的妖兽`, '前往'],
      [...way('gotofight', ground.map, x, y)],
    ]
    return [{ id, showId: id, minLv: opens, maxLv: 999, desc: '各处妖兽身上都能寻得，越勤快越多。', getWay1 }]
  }),
)
