// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, JADE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    caishen: ['receive-money', GOLD],
    nianshou: ['lion', RED],
    denglong: ['asian-lantern', RED],
    dongwa: ['socks', RED],
    shuangdan: ['pine-tree', JADE],
    xinchun: ['asian-lantern', RED],
  },
} satisfies Pictures
