// Immortal artifacts, which grow star by star.
import { STARS } from '../../content/artifacts'
import { step } from '../../content/progression'
import { row, table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { strengthen } from '../character'
import { feature } from '../feature'
import { given } from '../growth'
import { charge } from '../price'
import { Refusal } from '../Refusal'
import { isOpen, needSystem } from '../world/rules'

declare module '../Role' {
  interface Role {
    /** The star of each artifact that was woken, by its type. */
    artifacts?: Record<string, number>
  }
}

export default feature({
  prepare: ({ role }) => ({
    fairyWeaponInfo: Object.entries(role.artifacts ?? {}).map(([type, star]) => ({
      intValue: Number(type),
      intValue2: star,
    })),
  }),

  *magics({ role }) {
    for (const [type, star] of Object.entries(role.artifacts ?? {})) {
      yield* given(row('XianQiLevelCfg', type, star))
      yield* given(row('FakeSkillCfg', row('XianQiListCfg', type)?.fakeSkill ?? ''))
    }
  },

  matures(player) {
    if (!isOpen(player, 'so_xianqi')) return
    const star = Array.from({ length: STARS }, (_, i) => i + 1).findLast(
      star => step('so_xianqi', star, STARS).level <= player.lv,
    )
    if (star)
      player.role.artifacts = Object.fromEntries(table('XianQiListCfg').map(({ type }) => [type, star]))
  },

  requests: {
    [ProtoId.C_320](player, { intValue: type }) {
      needSystem(player, 'so_xianqi')
      const star = player.role.artifacts?.[type] ?? 0
      const now = row('XianQiLevelCfg', type, star)
      if (!now) throw new Refusal('e_param')
      if (!now.items || !row('XianQiLevelCfg', type, star + 1)) throw new Refusal('e_max')
      charge(player, { things: now.items })
      player.role.artifacts = { ...player.role.artifacts, [type]: star + 1 }
      strengthen(player)
      return { intValue: type, intValue2: star + 1 }
    },
  },
})
