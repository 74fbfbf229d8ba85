import { BLUE, type Pictures } from '../../ui/widgets/catalogue'

export default {
  words: {
    chibang: ['feathered-wing', BLUE],
    wing: ['feathered-wing', BLUE],
    fabao: ['magic-gate', '#c77df5'],
  },
} satisfies Pictures
