import { GOLD, type Pictures } from '../../ui/widgets/catalogue'

export default {
  names: {
    shop_8zhe: { text: '八折' },
    shop_mainfei: { text: '免费' },
  },
  words: {
    shop: ['shop', GOLD],
    buy: ['shopping-cart'],
  },
} satisfies Pictures
