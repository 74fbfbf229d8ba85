// Icons for the pictures of this feature (see `Pictures`).
import { JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    team: ['team-idea', JADE],
    zudui: ['team-idea', JADE],
  },
} satisfies Pictures
