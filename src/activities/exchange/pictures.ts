// Icons for the pictures of this feature (see `Pictures`).
import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    duihuan: ['trade', JADE],
  },
} satisfies Pictures
