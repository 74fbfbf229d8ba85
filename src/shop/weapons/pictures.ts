import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    bafu: ['relic-blade', GOLD],
  },
} satisfies Pictures
