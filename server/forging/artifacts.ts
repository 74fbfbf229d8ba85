// Immortal artifacts (仙器): each is raised star by star.
import { findRow, table } from '../../content/tables'
import { artifactStars } from '../../src/forging/artifacts/track'
import { magicsOfRow } from '../base/growth/climb'
import { ladder } from '../base/growth/ladder'
import { feature } from '../feature'

declare module '../base/Role' {
  interface Role {
    /** The star of each awakened artifact, by its type. */
    artifacts?: Record<string, number>
  }
}

export default feature({
  parts: [
    ladder({
      track: artifactStars,
      field: 'artifacts',
      branch: ({ branch }) => branch,
      branches: table('XianQiListCfg').map(({ type }) => type),
    }),
  ],
  prepare: ({ role }) => ({
    fairyWeaponInfo: Object.entries(role.artifacts ?? {}).map(([type, star]) => ({
      branch: Number(type),
      lv: star,
    })),
  }),
  *magics({ role }) {
    for (const type of Object.keys(role.artifacts ?? {}))
      yield* magicsOfRow(findRow('FakeSkillCfg', findRow('XianQiListCfg', type)?.fakeSkill ?? ''))
  },
})
