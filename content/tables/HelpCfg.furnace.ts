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

const help = (showId: string, desc: string, getWay1?: GetWay, getWay2?: GetWay): Help => ({
  id: showId,
  showId,
  minLv: 1,
  maxLv: 999,
  desc,
  ...(getWay1 && { getWay1 }),
  ...(getWay2 && { getWay2 }),
})
/** The way to the second page of the furnace, where things are taken apart. */
const openSalvage: GetWay = [
  ['熔炉分解', '前往'],
  ['open', 'ComposePanel', 1],
]

export default rows('HelpCfg', { references: { showId: ['ItemCfg', 'EquipCfg'] } }, [
  help(IRON, '把不穿的装备分解，就能得到。', openSalvage),
  help(PAGE, '把多余的技能书分解，就能得到。首领常带着技能书。', openSalvage),
  help(ITEM.bone, '各处妖兽身上都能寻得。', wayToAnyMonster),
  help(ITEM.spiritPearl, '首领与精英妖兽常带着，分解首领装备也能得到。', openSalvage),
  help(ITEM.herb, '落霞原的灵草，走近即可采集。', wayToCollect('灵草', '902101')),
  help(ITEM.ore, '落霞原的铁矿，走近即可采集。', wayToCollect('铁矿', '902102')),
  {
    ...help(materialOf('so_zbjinjie'), '各处妖兽身上都能寻得，也可在熔炉中合成。', wayToAnyMonster, [
      ['熔炉合成', '前往'],
      ['open', 'ComposePanel', `tab=0&itemId=${materialOf('so_zbjinjie')}`],
    ]),
    minLv: systems.so_zbjinjie.opens,
  },
  ...grounds.flatMap(ground =>
    pieceEndings.map(piece => help(`E${tierOf(ground)}${piece}`, '', wayToGround(ground))),
  ),
  ...grounds.map(ground => help(boxOf(tierOf(ground)), '首领身上偶有所得。', atBoss(ground).getWay1)),
  // fine pieces are made in the furnace, or found with the monsters of their ground
  ...grounds.flatMap(ground =>
    pieceEndings.map(piece => {
      const id = `EF${tierOf(ground)}${piece}`
      const compose: GetWay = [
        ['熔炉合成', '前往'],
        ['open', 'ComposePanel', `tab=0&itemId=${id}`],
      ]
      return help(id, '', compose, wayToGround(ground))
    }),
  ),
])
