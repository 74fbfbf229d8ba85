import { PopManager } from '../../ui/questions/PopManager'

/** Tells the player that he has too few charms, and where to get more if it is sold here. */
export const askRecharge = (): void => void PopManager.openError('recharge')
