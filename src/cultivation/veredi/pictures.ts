import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    veredi: ['all-seeing-eye', GOLD],
    anqi: ['shuriken'],
  },
} satisfies Pictures
