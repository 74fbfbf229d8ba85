// What each destiny (命格) gives at each level, and the experience for the next one.
import { expFor, gainsOf, grades, kinds, pieceOf } from '../cultivation/destiny'
import { rows } from '../rows'
import { LEVELS } from '../tracks/destiny'

export default rows(
  'LieMingUpgradeCfg',
  { key: ({ id, lv }) => `${id}_${lv}`, references: { id: 'EquipCfg' } },
  kinds.flatMap(([name], kind) =>
    grades.flatMap((grade, i) => {
      let invested = 0
      return Array.from({ length: LEVELS }, (_, n) => {
        const lv = n + 1
        // destinies that devour this one gain its own experience, and what was invested in it
        const tsexp = grade.exp + invested
        const exp = lv < LEVELS ? expFor(lv) : undefined
        invested += exp ?? 0
        return {
          id: pieceOf(kind, i),
          lv,
          name: `${grade.name}·${name}${lv}阶`,
          tsexp,
          iconRight: `${lv}j`,
          ...gainsOf(kind, i, lv),
          ...(exp && { exp }),
        }
      })
    }),
  ),
)
