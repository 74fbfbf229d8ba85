// The sounds of casts by others, and of blows. The sounds of the player's own casts are played in casting.ts.
import { ATT } from '../../config/ATT'
import { Attack_Result } from '../../config/enums'
import { AudioManager, SoundName } from '../../core/AudioManager'
import { GameAPI } from '../../core/GameAPI'
import type { Critter } from '../../world/figures/Critter'
import type { SkillRow } from '../tables'

/** Distance in cells at which others become inaudible, and their volume right next to the player. */
const REACH = 12
const LOUDEST = 0.4

const { CRIT, ZHIMING, ZHUOYUE, BISHA } = Attack_Result
const criticals = new Set<number>([CRIT, ZHIMING, ZHUOYUE, BISHA])

/** Plays the sound of another figure's cast: quieter with distance, and from its side in stereo. */
export function playCastSound(caster: Critter, { sound }: SkillRow): void {
  const name = sound?.[caster.getAttValue(ATT.net_gender) === 1 ? 1 : 0]
  const { self } = GameAPI
  if (!name || !self) return
  const side = (caster.logicX - self.logicX) / REACH
  const distance = Math.hypot(side, (caster.logicY - self.logicY) / REACH)
  if (distance < 1) AudioManager.playBeside(name, { side, loud: LOUDEST * (1 - distance) })
}

/** Plays a sound if the player is hurt, or if a blow of his is critical. */
export function playBlowSound(attackResult: number, isOwn: boolean, isSelf: boolean): void {
  if (isSelf) AudioManager.playSound(SoundName.hurt)
  else if (isOwn && criticals.has(attackResult)) AudioManager.playSound(SoundName.crit)
}
