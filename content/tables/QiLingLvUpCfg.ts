import { DUST, YOUNG } from '../../src/cultivation/spirits/groups'
import { EMPEROR, gainsOf, grades, kinds, LEVELS, priceOf, spiritOf } from '../forging/spirits'
import { rows } from '../rows'

type Things = [item: string, count: number][]

/** What a spirit of that kind gives. */
function given(kind: number, grade: number, lv: number) {
  const { magic: magics, magicPars: magicsPars } = gainsOf(kind, grade, lv)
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
        // what was put into a spirit comes back with it
        const kept = new Map([[DUST, grade.dust]])
        return Array.from({ length: LEVELS }, (_, n) => {
          const lv = n + 1
          const needItem = priceOf(kind, lv)
          const recycleItem: Things = [...kept]
          for (const [item, count] of needItem) kept.set(item, (kept.get(item) ?? 0) + count)
          return {
            id: spiritOf(kind, i),
            lv,
            name: `${grade.name}·${name}`,
            iconRight: `${lv}j`,
            ...given(kind, i, lv),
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
      ...given(EMPEROR, 0, 1),
      recycleItem: [[DUST, grades[0]?.dust ?? 0]],
    },
  ],
)
