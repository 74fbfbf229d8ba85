// The skins of the partner (伙伴).
import { GameAPI } from '../../core/GameAPI'
import { canStep, levelOf } from '../../cultivation/growth/growing'
import { partnerSkins } from './tracks'

export const skinLevel = (skin: string): number => levelOf(partnerSkins, skin)

/** Whether the player can unlock or raise a skin. He needs a partner first. */
export const canRaiseSkin = (skin: string): boolean =>
  Boolean(GameAPI.me.partnerId) && canStep(partnerSkins, skin)
