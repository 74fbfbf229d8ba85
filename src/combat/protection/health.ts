import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'

/** The player's life in percent of its maximum; 100 while it isn't known. */
export function lifeLeft(): number {
  const { self } = GameAPI
  const most = self?.getData().getNumber(ATT.net_maxhp)
  return self && most ? (100 * self.getData().getNumber(ATT.net_hp)) / most : 100
}

/** Whether a protection is switched on (`key`), and the player's life is below its threshold. */
export const isBelow = (key: string, threshold: string): boolean =>
  UserConfigManager.getConfigVal<number>(key, 0) === 1 &&
  lifeLeft() < UserConfigManager.getConfigVal<number>(threshold, Number.NEGATIVE_INFINITY)
