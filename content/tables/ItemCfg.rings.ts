// The items in the gifts for soul rings (魂环). Each stands for its ring, and gives some experience.
import { EVERY_JOB } from '../../src/config/enums'
import { ringThings } from '../cultivation/soulRings'
import { rows } from '../rows'
import { item } from './ItemCfg'

/** Tips of such items show the player with the ring. */
const SOUL_RING = { typeMain: 34, typeTwo: 2709 }

export default rows(
  'ItemCfg',
  { key: ['itemId'] },
  ringThings.map(({ id, name, icon, quality, minutes }, i) =>
    item(id, `魂环·${name}`, icon, {
      ...SOUL_RING,
      itemLv: i + 1,
      quality,
      canUse: 1,
      needJob: EVERY_JOB,
      useAttr: ['M_AddExp'],
      useAttrPars: [String(minutes)],
      desc: `环绕周身的魂力。得环之礼中凝有一缕，使用后获得相当于狩猎${minutes}分钟的经验。`,
    }),
  ),
)
