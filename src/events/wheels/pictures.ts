// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    zhuanpan: ['cartwheel', GOLD],
  },
} satisfies Pictures
