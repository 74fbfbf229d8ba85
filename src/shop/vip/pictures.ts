import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    vip: ['crown', GOLD],
    tequan: ['crown', GOLD],
  },
} satisfies Pictures
