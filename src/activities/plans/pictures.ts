import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    touzi: ['gold-stack', GOLD],
    jijin: ['coins-pile', GOLD],
  },
} satisfies Pictures
