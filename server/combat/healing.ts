// The healing spell (治疗术): players learn it from its books, and it heals at once and for some seconds.
import {
  HEALING_SECONDS,
  healingBooks,
  healingLevelAt,
  MAX_HEALING_LEVEL,
} from '../../content/combat/healing'
import { findRow } from '../../content/tables'
import { SKILL_ZHILIAOSHU } from '../../src/config/constants'
import { ACTIVE_IDS } from '../../src/config/enums'
import { sendMail } from '../base/goods/mail'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import type { Player } from '../world/Player'
import { giveSkill, setNextLevel } from './skills'

declare module '../disk/Store' {
  interface Kept {
    /**
     * The first book was added to the gift for the first recharge later. True once players who had claimed the gift
     * before have received it by mail.
     */
    firstVolumes?: true
  }
}

const { Activity_SC } = ACTIVE_IDS
const healingSpellOf = ({ role }: Player): number => SKILL_ZHILIAOSHU[role.job]

const FIRST_BOOK = healingBooks[0]?.id ?? ''

/** The share of life below which a player counts as nearly dead. */
const NEARLY_DEAD = 0.3
/** Healing is reduced to this share in fights between players, in which damage is reduced, too. */
const PVP_FACTOR = 0.5

/** Players who are being healed: the share of life per second, when they are next healed, and how many times still. */
const activeHealing = new WeakMap<Player, { part: number; healsAt: number; timesLeft: number }>()
const heal = (player: Player, part: number): void =>
  player.recover(player.force.maxHp * part * (player.isDuelling ? PVP_FACTOR : 1))

export default feature({
  effects: {
    /** Reads a book of the spell. `booksAfter` is the number of books that follow it, up to the last one. */
    M_ReadVolume(player, _place, _count, [, , booksAfter]) {
      const id = healingSpellOf(player)
      const skill = player.role.skills?.[id]
      const lv = skill?.lv ?? 0
      const bookLevel = MAX_HEALING_LEVEL - Number(booksAfter)
      if (bookLevel !== lv + 1) throw new Refusal(skill ? 'e_skill_order' : 'e_skill_unlearned')
      if (skill) {
        setNextLevel(player, { id, lv }, skill)
        return
      }
      giveSkill(player, id)
      // if the connection breaks before the client knows it, the next login puts it on the quick bar
      Object.assign(player.role.skills?.[id] ?? {}, { isNew: true })
    },
  },

  // runs once, in the first second of the server, before any player logs in
  everySecond(game) {
    const { kept } = game.store
    if (kept.firstVolumes) return
    for (const { id, activities } of Object.values(kept.roles))
      if (activities?.[Activity_SC]?.got?.[`${Activity_SC}_1`])
        sendMail(game, id, {
          title: '首充豪礼',
          text: '首充豪礼新添治疗术一册，特为您补上。研读之后，危急时可保性命。',
          things: [[FIRST_BOOK, 1]],
        })
    kept.firstVolumes = true
  },

  matures(player) {
    const lv = healingLevelAt(player.lv)
    if (lv) player.role.skills = { ...player.role.skills, [healingSpellOf(player)]: { lv, exp: 0 } }
  },

  usedSkill(player, { mends, cleanses, rescues }) {
    if (!mends) return
    const [atOnce, inTime] = mends
    // poison and burns are the states that hurt their bearer again and again
    if (cleanses)
      for (const { id = '' } of player.buffs.list()) if (findRow('BuffCfg', id)?.tick) player.buffs.remove(id)
    const isDying = player.hp < player.force.maxHp * NEARLY_DEAD
    if (atOnce) heal(player, atOnce * (rescues && isDying ? 2 : 1))
    activeHealing.set(player, {
      part: inTime / HEALING_SECONDS,
      healsAt: player.game.now() + 1_000,
      timesLeft: HEALING_SECONDS,
    })
  },

  everyTurn(player, now) {
    const spell = activeHealing.get(player)
    if (!spell || now < spell.healsAt) return
    spell.healsAt += 1_000
    spell.timesLeft--
    if (player.isDead || !spell.timesLeft) activeHealing.delete(player)
    heal(player, spell.part)
  },
})
