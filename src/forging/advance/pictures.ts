import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    jinjie: ['upgrade', JADE],
  },
} satisfies Pictures
