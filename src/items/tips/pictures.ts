import { BLUE, JADE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  names: {
    tips_gem0: { icon: 'plain-circle', color: '#3b4a4c' },
    tips_gem1: { icon: 'cut-diamond', color: BLUE },
    tips_gem2: { icon: 'emerald', color: JADE },
  },
} satisfies Pictures
