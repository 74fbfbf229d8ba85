// Icons for the pictures of this feature (see `Pictures`).
import { BLUE, GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    shizhuang: ['robe', '#f08ab0'],
    zuji: ['footprint', BLUE],
    guanghuan: ['angel-outfit', GOLD],
  },
} satisfies Pictures
