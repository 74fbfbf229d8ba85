// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    caishen: ['receive-money', GOLD],
    nianshou: ['lion', RED],
    denglong: ['asian-lantern', RED],
    xinchun: ['asian-lantern', RED],
  },
} satisfies Pictures
