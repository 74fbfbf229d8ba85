// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    chengwei: ['laurel-crown'],
    fenghao: ['laurel-crown', GOLD],
    guanming: ['imperial-crown', GOLD],
  },
} satisfies Pictures
