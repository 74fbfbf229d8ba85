import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    shilian: ['spartan-helmet', GOLD],
  },
} satisfies Pictures
