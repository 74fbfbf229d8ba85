import { BLUE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    baoshi: ['cut-diamond', BLUE],
  },
} satisfies Pictures
