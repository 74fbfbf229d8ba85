import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    touzi: ['money-stack', GOLD],
    jijin: ['coins-pile', GOLD],
  },
} satisfies Pictures
