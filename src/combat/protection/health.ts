import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'

/** What is left of the player's life, in per cent and unrounded; all of it while nobody knows. */
export function lifeLeft(): number {
  const { self } = GameAPI
  const most = self?.getData().getNumber(ATT.net_maxhp)
  return self && most ? (100 * self.getData().getNumber(ATT.net_hp)) / most : 100
}

/** The switch is on, and less life is left than its threshold. */
export const isBelow = (key: string, threshold: string): boolean =>
  UserConfigManager.getConfigVal<number>(key, 0) === 1 &&
  lifeLeft() < UserConfigManager.getConfigVal<number>(threshold, Number.NEGATIVE_INFINITY)
