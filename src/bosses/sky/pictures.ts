import { BLUE, type Pictures, RED } from '../../ui/widgets/catalogue'

export default {
  names: {
    // as the states of a figure name their small pictures
    TTW_jineng_s: { icon: 'heavy-thorny-triskelion', color: RED },
  },
  words: {
    tongtianta: ['pagoda', BLUE],
  },
} satisfies Pictures
