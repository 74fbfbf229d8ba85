// What every character has from its first moment: a level, its strength and its purse.
import type { Message } from '../../protocol/codec'
import { ATT } from '../../src/config/ATT'
import { JOB } from '../../src/config/enums'
import { feature } from '../feature'
import { Refusal } from '../Refusal'
import { tell, tellAll } from '../world/attributes'
import type { Player } from '../world/Player'

/** The four currencies, by the attribute that tells of them. */
const purse = {
  money: ATT.attr_money,
  bindMoney: ATT.attr_bind_money,
  gold: ATT.attr_gold,
  bindGold: ATT.attr_bind_gold,
} as const
export type Currency = keyof typeof purse

declare module '../Role' {
  interface Role extends Partial<Record<Currency, number>> {
    /** Life and magic that are left; none means all. */
    hp?: number
    mp?: number
  }
}

const HIGHEST = 999

export default feature({
  prepare: player => ({ playerAttribute: strength(player), gemTowerInfo: {} }),

  record({ role }) {
    const coins = (kind: Currency) => String(role[kind] ?? 0)
    return {
      lv: role.lv,
      currentExp: role.exp,
      money: coins('money'),
      bindMoney: coins('bindMoney'),
      gold: coins('gold'),
      bindGold: coins('bindGold'),
    }
  },

  appearance(player) {
    const { curHp, maxHp, curMp, maxMp, moveSpeed } = strength(player)
    return { curHp, maxHp, curMp, maxMp, moveSpeed, lv: player.role.lv }
  },
})

/** What a character can do and bear at its level. */
export function strength({
  role,
}: Player): Pick<
  Message<'PlayerAttribute'>,
  | 'curHp'
  | 'maxHp'
  | 'curMp'
  | 'maxMp'
  | 'moveSpeed'
  | 'attackSpeed'
  | 'maxPAttack'
  | 'maxMAttack'
  | 'maxDAttack'
> {
  const { lv, job } = role
  const maxHp = 100 + lv * (job === JOB.ZHANSHI ? 45 : job === JOB.DAOSHI ? 32 : 24)
  const maxMp = 50 + lv * (job === JOB.ZHANSHI ? 8 : 24)
  const attack = (own: JOB) => (job === own ? 10 + lv * 4 : 0)
  return {
    maxHp,
    curHp: Math.min(role.hp ?? maxHp, maxHp),
    maxMp,
    curMp: Math.min(role.mp ?? maxMp, maxMp),
    moveSpeed: 100,
    attackSpeed: 1,
    maxPAttack: attack(JOB.ZHANSHI),
    maxMAttack: attack(JOB.FASHI),
    maxDAttack: attack(JOB.DAOSHI),
  }
}

export function setLevel(player: Player, level: number): void {
  player.role.lv = Math.max(1, Math.min(level, HIGHEST))
  const { curHp, maxHp, curMp, maxMp, maxPAttack, maxMAttack, maxDAttack } = strength(player)
  tellAll(player, { [ATT.net_level]: player.role.lv, [ATT.net_maxhp]: maxHp, [ATT.net_hp]: curHp })
  tell(player, {
    [ATT.net_maxmp]: maxMp,
    [ATT.net_mp]: curMp,
    [ATT.maxPAttack]: maxPAttack,
    [ATT.maxMAttack]: maxMAttack,
    [ATT.maxDAttack]: maxDAttack,
  })
}

/** Gives coins, or takes them when the amount is below zero and there are enough. */
export function pay(player: Player, kind: Currency, amount: number): void {
  const left = (player.role[kind] ?? 0) + Math.trunc(amount)
  if (left < 0 || !Number.isSafeInteger(left)) throw new Refusal('e_money')
  player.role[kind] = left
  tell(player, { [purse[kind]]: left })
}
