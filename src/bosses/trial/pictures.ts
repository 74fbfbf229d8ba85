// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    tianguan: ['temple-gate', GOLD],
    shilian: ['spartan-helmet', GOLD],
  },
} satisfies Pictures
