// Fate (逆天改命): ten palaces, each with its own level.
import { table } from '../../content/tables'
import { fate } from '../../src/cultivation/fate/track'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** The level of each palace of fate, by its number from 1. */
    fate?: Record<string, number>
  }
}

export default feature({
  parts: [
    ladder({
      track: fate,
      field: 'fate',
      branch: ({ branch }) => branch,
      branches: [...new Set(table('NiTianGaiMingCfg').map(({ pos }) => pos))],
    }),
  ],
  prepare: ({ role }) => ({
    changeDestinyList: Object.entries(role.fate ?? {}).map(([pos, lv]) => ({
      branch: Number(pos),
      lv,
    })),
  }),
})
