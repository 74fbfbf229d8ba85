// Gods and demons (神魔): lands, ascension (飞升), hidden weapons (暗器), divine soul (神魂) and divine power (神力).
import { findRow } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { ATT } from '../../src/config/ATT'
import {
  ascension,
  divinePower,
  divineSoul,
  hiddenWeapon,
  land,
  landFor,
} from '../../src/cultivation/veredi/tracks'
import { deliver } from '../base/goods/mail'
import { changeAndTell } from '../base/growth/attributes'
import { setLevel } from '../base/growth/character'
import { ladder } from '../base/growth/ladder'
import { delayNewSystems } from '../base/growth/openings'
import { Refusal } from '../base/Refusal'
import type { Role } from '../base/Role'
import { feature } from '../feature'
import { tell } from '../world/attributes'
import type { Player } from '../world/Player'
import { needSystem } from '../world/rules'

declare module '../base/Role' {
  interface Role {
    /** The last land of gods and demons that the player has reached. */
    land?: number
    /** The level of ascension. */
    ascension?: number
    /** The number of the last hidden weapon that the player has bought. */
    hiddenWeapon?: number
    /** The daily reward of the hidden weapon has been claimed. */
    hasArmed?: true
    /** Stars of the divine soul. */
    divineSoul?: number
    /** The level of divine power. */
    divinePower?: number
  }
}

/** 1 while the daily reward of the hidden weapon can be claimed. */
const rewardStatus = (role: Role): number => (role.hiddenWeapon && !role.hasArmed ? 1 : 0)

/** Takes experience. If the player hasn't enough since his last level he loses levels. */
function payExperience(player: Player, exp: number): void {
  const { role } = player
  role.exp -= exp
  let level = role.lv
  for (; role.exp < 0 && level > 1; level--) role.exp += findRow('LevelCfg', level)?.exp ?? 0
  if (level < role.lv) {
    delayNewSystems(player)
    setLevel(player, level)
  }
  tell(player, { [ATT.attr_exp]: role.exp })
}

export default feature({
  parts: [
    ladder({ track: land, field: 'land' }),
    ladder({
      track: ascension,
      field: 'ascension',
      // the price is in the row of the former level
      grown: (player, level) => payExperience(player, findRow('FeiShengCfg', level - 1)?.needExp ?? 0),
    }),
    ladder({ track: hiddenWeapon, field: 'hiddenWeapon', goal: ({ lv }) => lv }),
    ladder({
      track: divineSoul,
      field: 'divineSoul',
      needs({ role }, stars) {
        if ((role.land ?? 0) < landFor(stars)) throw new Refusal('e_soul_land', landFor(stars))
      },
    }),
    ladder({ track: divinePower, field: 'divinePower' }),
  ],

  attributes: {
    [ATT.net_veredi_lv]: role => role.land ?? 0,
    [ATT.anqi_every_reward_status]: rewardStatus,
  },
  looks: ({ role }) => ({
    vereDiDataInfo: {
      vereDiLevel: role.land ?? 0,
      vereDiFlyUpLevel: role.ascension ?? 0,
      hiddenWeaponId: role.hiddenWeapon ?? 0,
      shenHunStar: role.divineSoul ?? 0,
      status: rewardStatus(role),
    },
    shenLiLevel: role.divinePower ?? 0,
  }),
  blowEffects: ({ role }) => ({ venom: findRow('AnQiCfg', role.hiddenWeapon ?? 0)?.venom ?? 0 }),

  newDay: ({ role }) => void delete role.hasArmed,

  requests: {
    [ProtoId.C_924](player, { id }) {
      needSystem(player, hiddenWeapon.system)
      const { role } = player
      if (!id || id !== role.hiddenWeapon) throw new Refusal('e_param')
      if (role.hasArmed) throw new Refusal('e_got')
      changeAndTell(player, () => (role.hasArmed = true))
      deliver(player, {
        title: '暗器每日奖励',
        text: '少侠，您领取暗器奖励时行囊已满，奖励随信送上，请查收。',
        things: findRow('AnQiCfg', id)?.reward ?? [],
      })
      return { hasReward: rewardStatus(role) }
    },
  },
})
