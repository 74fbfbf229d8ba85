import { BLUE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    zhandun: ['checked-shield', BLUE],
  },
} satisfies Pictures
