// The ten palaces of one's fate.
import { table } from '../../content/tables'
import { fate } from '../../src/cultivation/fate/track'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** Its levels by their places, from 1. */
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
      one: Number(pos),
      lv,
    })),
  }),
})
