// The preview of the lands of gods and demons (神魔预告): what players can find and raise there.
import { PreviewPage } from '../../src/cultivation/preview/tables'
import { halls } from '../bosses/skyTower'
import { gearSets, piecesOf } from '../items/sets'
import { materialOf } from '../materials'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'

const { gods, beasts, ornaments } = gearSets

/** The systems that open there, with a line about each. */
const newSystems: readonly (readonly [system: SystemId, desc: string])[] = [
  ['so_veredi1', '踏遍二十座神魔大陆'],
  ['so_tongtianta', '每层一位守关者，百层之上可见苍天'],
  ['so_feisheng', '舍去凡尘修为，换一身仙骨'],
  ['so_anqi', '十件暗器淬毒伤敌，每日另有奖励'],
  ['so_shenhun', '每座大陆可凝十星'],
  ['so_qiling', '十三道器灵护身，同出一心'],
  ['so_shenlipage', '力能移山填海'],
  ['so_shenquan', '执掌天地人三道神权'],
  ['so_nitiangaiming', '十宫之命，由己而定'],
]

export default rows(
  'VereDiYuGaoCfg',
  { key: (_, i) => i + 1, references: { item: ['ItemCfg', 'EquipCfg'] } },
  [
    {
      tab: PreviewPage.FIRST,
      name: halls[0]?.ground.boss.name ?? '',
      modeId: halls[0]?.ground.boss.figure ?? 0,
      item: [...piecesOf(gods, 1).slice(0, 4), materialOf('so_veredi1'), materialOf('so_feisheng')],
    },
    ...[gods, beasts, ornaments].flatMap(set =>
      set.tiers.map(({ name, from }, i) => ({
        tab: PreviewPage.GEAR,
        name: `${name}${set.type}`,
        level: from,
        item: piecesOf(set, i + 1),
      })),
    ),
    ...newSystems.map(([system, desc]) => ({
      tab: PreviewPage.ACTIVITIES,
      name: systems[system].name,
      level: systems[system].opens,
      desc,
      item: [],
    })),
  ],
)
