import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    jubaopen: ['cauldron', GOLD],
  },
} satisfies Pictures
