// Where players find the materials of the furnace (熔炉).
import type { GetWay, Help } from '../../src/ui/tables'
import { boxOf, pieceEndings } from '../drops'
import { IRON, PAGE } from '../forging/furnace'
import { grounds, tierOf } from '../grounds'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { systems } from '../systems'
import { atBoss, wayToAnyMonster, wayToCollect, wayToGround } from '../world/helps'
import { help } from './HelpCfg'

const found = (id: string, desc: string, getWay1?: GetWay, getWay2?: GetWay): Help =>
  help(id, { desc, ...(getWay1 && { getWay1 }), ...(getWay2 && { getWay2 }) })
/** The way to the second page of the furnace, where things are taken apart. */
const openSalvage: GetWay = [
  ['熔炉分解', '前往'],
  ['open', 'ComposePanel', 1],
]

export default rows('HelpCfg', { references: { showId: ['ItemCfg', 'EquipCfg'] } }, [
  found(IRON, '把不穿的装备分解，就能得到。', openSalvage),
  found(PAGE, '把多余的技能书分解，就能得到。首领常带着技能书。', openSalvage),
  found(ITEM.bone, '各处妖兽身上都能寻得。', wayToAnyMonster),
  found(ITEM.spiritPearl, '首领与精英妖兽常带着，分解首领装备也能得到。', openSalvage),
  found(ITEM.herb, '落霞原的灵草，走近即可采集。', wayToCollect('灵草', '902101')),
  found(ITEM.ore, '落霞原的铁矿，走近即可采集。', wayToCollect('铁矿', '902102')),
  {
    ...found(materialOf('so_zbjinjie'), '各处妖兽身上都能寻得，也可在熔炉中合成。', wayToAnyMonster, [
      ['熔炉合成', '前往'],
      ['open', 'ComposePanel', `tab=0&itemId=${materialOf('so_zbjinjie')}`],
    ]),
    minLv: systems.so_zbjinjie.opens,
  },
  ...grounds.flatMap(ground =>
    pieceEndings.map(piece => found(`E${tierOf(ground)}${piece}`, '', wayToGround(ground))),
  ),
  ...grounds.map(ground => found(boxOf(tierOf(ground)), '首领身上偶有所得。', atBoss(ground).getWay1)),
  // fine pieces are made in the furnace, or found with the monsters of their ground
  ...grounds.flatMap(ground =>
    pieceEndings.map(piece => {
      const id = `EF${tierOf(ground)}${piece}`
      const compose: GetWay = [
        ['熔炉合成', '前往'],
        ['open', 'ComposePanel', `tab=0&itemId=${id}`],
      ]
      return found(id, '', compose, wayToGround(ground))
    }),
  ),
])
