// Icons for the pictures of this feature (see `Pictures`).
import { BLUE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    xingxiu: ['star-formation', BLUE],
  },
} satisfies Pictures
