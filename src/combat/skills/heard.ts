// What a fight sounds like; the player's own casts sound as they are shown.
import { ATT } from '../../config/ATT'
import { Attack_Result } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { GameAPI } from '../../core/GameAPI'
import type { Critter } from '../../world/figures/Critter'
import type { SkillRow } from '../tables'

/** Cells from which others are heard, and how loud they are beside the player. */
const REACH = 12
const LOUDEST = 0.4

const { CRIT, ZHIMING, ZHUOYUE, BISHA } = Attack_Result
const criticals = new Set<number>([CRIT, ZHIMING, ZHUOYUE, BISHA])

/** Another figure casts: softer the farther away, and from his side. */
export function hearCast(caster: Critter, { sound }: SkillRow): void {
  const name = sound?.[caster.getAttValue(ATT.net_gender) === 1 ? 1 : 0]
  const { self } = GameAPI
  if (!name || !self) return
  const side = (caster.logicX - self.logicX) / REACH
  const distance = Math.hypot(side, (caster.logicY - self.logicY) / REACH)
  if (distance < 1) AudioManager.playBeside(name, { side, loud: LOUDEST * (1 - distance) })
}

/** Life is lost: by the player, or to a blow of his that counts more than others. */
export function hearBlow(attackResult: number, isOwn: boolean, isSelf: boolean): void {
  if (isSelf) AudioManager.playSound(SoundName.hurt)
  else if (isOwn && criticals.has(attackResult)) AudioManager.playSound(SoundName.crit)
}
