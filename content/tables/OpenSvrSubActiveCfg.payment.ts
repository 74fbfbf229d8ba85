// The three gifts for the first recharge (首充豪礼).
import { ACTIVE_IDS } from '../../src/config/enums'
import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import { healingBooks } from '../combat/healing'
import { ITEM } from '../items/ids'
import { coins } from '../progression'
import { rows } from '../rows'
import { systems } from '../systems'

const { opens } = systems.so_firstrecharge_new
/** The beginning of the ids of bosses' equipment; "*" stands for the player's tier. */
const gear = 'EB*'
/** The ids of a slot's piece for each job. */
const forEachJob = (slot: number): string => [0, 1, 2].map(job => `${gear}${job}${slot}`).join('#')

/** The gifts for three days, beginning on that of the first recharge: equipment to wear at once, and useful items. */
const gifts: [item: string, count: number][][] = [
  [
    [forEachJob(0), 1],
    [healingBooks[0]?.id ?? '', 1],
    [FAKE_ITEM.GOLD_BIND, 100],
    [FAKE_ITEM.MONEY_BIND, coins(30, opens)],
    [ITEM.insightPill, 2],
  ],
  [
    [forEachJob(1), 1],
    [FAKE_ITEM.GOLD_BIND, 100],
    [ITEM.revivalPearl, 5],
    [ITEM.insightPill, 2],
  ],
  [
    // a necklace, which fits all jobs
    [`${gear}33`, 1],
    [FAKE_ITEM.GOLD_BIND, 200],
    [ITEM.bagExtension, 1],
    [ITEM.insightPill, 3],
  ],
]

/** An item can differ by job: its ids are then joined by "#". */
const itemLinks = { to: ['ItemCfg', 'EquipCfg'], ids: idsOf } as const
function* idsOf(things: readonly (readonly [item: string, count: number])[]): Generator<string> {
  for (const [item] of things) yield* item.split('#')
}

export default rows(
  'OpenSvrSubActiveCfg',
  { references: { pid: 'OpenSvrActiveCfg', awardMagicPars: itemLinks } },
  gifts.map((awardMagicPars, i) => ({
    pid: ACTIVE_IDS.Activity_SC,
    id: `${ACTIVE_IDS.Activity_SC}_${i + 1}`,
    index: i + 1,
    conditionMagic: 'paidDays',
    conditionMagicPars: [[i + 1]],
    awardMagicPars,
  })),
)
