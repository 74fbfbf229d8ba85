import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    shoucang: ['star-medal', GOLD],
  },
} satisfies Pictures
