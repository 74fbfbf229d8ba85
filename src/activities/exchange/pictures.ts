import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    duihuan: ['trade', JADE],
  },
} satisfies Pictures
