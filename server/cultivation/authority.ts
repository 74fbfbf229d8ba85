// Divine authority: regalia that grow side by side, and what five and ten of a realm give together.
import { row, table } from '../../content/tables'
import { authority, PLACES } from '../../src/cultivation/authority/track'
import { feature } from '../feature'
import { given } from '../growth'
import { ladder } from '../ladder'
import type { Role } from '../Role'

declare module '../Role' {
  interface Role {
    /** Its levels by their places. */
    authority?: Record<string, number>
  }
}

const realms = table('ShenQuanListCfg').map(({ type }) => type)

/** The levels of all regalia of a realm. */
export const regaliaOf = ({ authority = {} }: Role, realm: number): number[] =>
  Array.from({ length: PLACES }, (_, slot) => authority[(realm - 1) * PLACES + slot] ?? 0)

export default feature({
  parts: [
    ladder({
      track: authority,
      field: 'authority',
      one: ({ intValue }) => intValue,
      ones: Array.from({ length: realms.length * PLACES }, (_, place) => place),
    }),
  ],

  *magics({ role }) {
    if (!role.authority) return
    for (const type of realms) {
      const best = regaliaOf(role, type).sort((a, b) => b - a)
      for (const count of [5, 10]) yield* given(row('ShenQuanSuitCfg', `${type}_${best[count - 1]}_${count}`))
    }
  },

  prepare: ({ role }) => ({
    theocracyInfos: Object.entries(role.authority ?? {}).map(([place, intValue2]) => ({
      intValue: Number(place),
      intValue2,
    })),
  }),
})
