import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    guaji: ['meditation', JADE],
    aiguaji: ['meditation', JADE],
  },
} satisfies Pictures
