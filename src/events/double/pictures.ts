// Icons for the pictures of this feature (see `Pictures`).
import { JADE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    dongwa: ['socks', RED],
    shuangdan: ['pine-tree', JADE],
  },
} satisfies Pictures
