import { BLUE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    kuafufuben: ['dungeon-gate', BLUE],
  },
} satisfies Pictures
