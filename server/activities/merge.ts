// Nobody merges a server of one's own with others: from its 45th day on it counts as merged, and a letter tells everybody.

import { sendMail } from '../base/goods/mail'
import { feature } from '../feature'
import { openDay, startOfDay } from '../world/calendar'

const MERGES = 45

export default feature({
  everySecond(game) {
    const { kept } = game.store
    if (kept.merged || openDay(game) < MERGES) return
    kept.merged = { count: 1, time: startOfDay(game.date()) }
    for (const id of Object.keys(kept.roles))
      sendMail(game, id, { title: 'mail_merged', text: ['mail_merged_text', openDay(game)] })
  },
})
