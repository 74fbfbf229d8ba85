// Icons for the pictures of this feature (see `Pictures`).
import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    tianming: ['cultist', '#c77df5'],
    xunbao: ['open-chest', GOLD],
  },
} satisfies Pictures
