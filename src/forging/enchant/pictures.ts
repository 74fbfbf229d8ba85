import type { Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    fumo: ['magic-swirl', '#c77df5'],
  },
} satisfies Pictures
