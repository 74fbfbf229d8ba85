// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  words: {
    mubiao: ['bullseye', RED],
    qiri: ['sunrise', GOLD],
    huoyue: ['sun', GOLD],
  },
} satisfies Pictures
