// A local server is never merged with others. So that players still get the activities after a merge, it counts as
// merged from its 45th day on. A letter informs everybody.

import { sendMail } from '../base/goods/mail'
import { feature } from '../feature'
import { openDay, startOfDay } from '../world/calendar'

const MERGE_DAY = 45

export default feature({
  everySecond(game) {
    const { kept } = game.store
    if (kept.merged || openDay(game) < MERGE_DAY) return
    kept.merged = { count: 1, time: startOfDay(game.date()) }
    for (const id of Object.keys(kept.roles))
      sendMail(game, id, { title: 'mail_merged', text: ['mail_merged_text', openDay(game)] })
  },
})
