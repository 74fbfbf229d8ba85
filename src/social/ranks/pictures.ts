import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    paihang: ['trophy-cup', GOLD],
  },
} satisfies Pictures
