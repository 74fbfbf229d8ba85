import { PopManager } from '../../ui/questions/PopManager'

/** There are too few charms: where to get more, if they are sold here. */
export const askRecharge = (): void => void PopManager.openError('recharge')
