import { DUST } from '../../src/cultivation/spirits/groups'
import { rows } from '../rows'
import { dustFor, gainsOf, grades, kinds, LEVELS, spiritOf } from '../spirits'

export default rows(
  'QiLingLvUpCfg',
  { key: ['id', 'lv'], points: { id: 'EquipCfg', needItem: 'ItemCfg', recycleItem: 'ItemCfg' } },
  kinds.flatMap(({ name, special: [attribute, value] }, kind) =>
    grades.flatMap((grade, i) => {
      // what was put into a spirit comes back with it
      let dust = grade.dust
      return Array.from({ length: LEVELS }, (_, n) => {
        const lv = n + 1
        const price = lv < LEVELS ? dustFor(lv) : 0
        const recycled = dust
        dust += price
        const { magic, magicPars } = gainsOf(kind, i, lv)
        return {
          id: spiritOf(kind, i),
          lv,
          name: `${grade.name}·${name}`,
          iconRight: `${lv}j`,
          magics: magic,
          magicsPars: magicPars,
          specialMagics: [attribute],
          specialMagicsPars: [String(value(lv))],
          recycleItem: [[DUST, recycled] as [string, number]],
          ...(price && { needItem: [[DUST, price] as [string, number]] }),
        }
      })
    }),
  ),
)
