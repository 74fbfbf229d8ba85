// Divine authority: regalia that grow side by side, and what five and ten of a realm give together.
import { row, table } from '../../content/tables'
import { authority, PLACES } from '../../src/cultivation/authority/track'
import { feature } from '../feature'
import { given } from '../growth'
import { ladder } from '../ladder'

declare module '../Role' {
  interface Role {
    /** Its levels by their places. */
    authority?: Record<string, number>
  }
}

const realms = table('ShenQuanListCfg').map(({ type }) => type)

export default feature({
  parts: [
    ladder({
      track: authority,
      field: 'authority',
      one: ({ intValue }) => intValue,
      ones: Array.from({ length: realms.length * PLACES }, (_, place) => place),
    }),
  ],

  *magics({ role: { authority: levels } }) {
    if (!levels) return
    for (const type of realms) {
      const best = Array.from({ length: PLACES }, (_, slot) => levels[(type - 1) * PLACES + slot] ?? 0)
      best.sort((a, b) => b - a)
      for (const count of [5, 10]) {
        const { magic = [], magicPars = [] } =
          row('ShenQuanSuitCfg', `${type}_${best[count - 1]}_${count}`) ?? {}
        yield* given({ magic, magicPars })
      }
    }
  },

  prepare: ({ role }) => ({
    theocracyInfos: Object.entries(role.authority ?? {}).map(([place, intValue2]) => ({
      intValue: Number(place),
      intValue2,
    })),
  }),
})
