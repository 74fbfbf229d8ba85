// What each spirit (器灵) gives at each level, the price of the next one, and what recycling it returns.
import { DUST, YOUNG } from '../../src/cultivation/spirits/groups'
import { attributesOfSpirit, EMPEROR, grades, kinds, LEVELS, priceOf, spiritOf } from '../forging/spirits'
import { rows } from '../rows'

type Things = [item: string, count: number][]

/** The attributes of a spirit. */
function attributeColumns(kind: number, grade: number, lv: number) {
  const { magic: magics, magicPars: magicsPars } = attributesOfSpirit(kind, grade, lv)
  const [attribute, value] = kinds[kind]?.special ?? ['', () => 0]
  return { magics, magicsPars, specialMagics: [attribute], specialMagicsPars: [String(value(lv))] }
}

export default rows(
  'QiLingLvUpCfg',
  {
    key: ['id', 'lv'],
    references: { id: 'EquipCfg', needItem: ['ItemCfg', 'EquipCfg'], recycleItem: ['ItemCfg', 'EquipCfg'] },
  },
  [
    ...kinds.flatMap(({ name }, kind) =>
      grades.flatMap((grade, i) => {
        // recycling a spirit returns everything that was spent on it
        const returned = new Map([[DUST, grade.dust]])
        return Array.from({ length: LEVELS }, (_, n) => {
          const lv = n + 1
          const needItem = priceOf(kind, lv)
          const recycleItem: Things = [...returned]
          for (const [item, count] of needItem) returned.set(item, (returned.get(item) ?? 0) + count)
          return {
            id: spiritOf(kind, i),
            lv,
            name: `${grade.name}·${name}`,
            iconRight: `${lv}j`,
            ...attributeColumns(kind, i, lv),
            recycleItem,
            ...(needItem.length && { needItem }),
          }
        })
      }),
    ),
    {
      id: YOUNG,
      lv: 1,
      name: '幼生·帝灵',
      iconRight: '1j',
      ...attributeColumns(EMPEROR, 0, 1),
      recycleItem: [[DUST, grades[0]?.dust ?? 0]],
    },
  ],
)
