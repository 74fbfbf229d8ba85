import { ACTIVE_IDS } from '../../src/config/enums'
import { coins } from '../progression'
import { rows } from '../rows'

/** One for each job, of the second tier and as its boss has them. */
const ofJob = (slot: number): string => [0, 1, 2].map(job => `EB2${job}${slot}`).join('#')

/** A gift for each of three days, from that of the first payment on: gear to wear at once, and help on the way. */
const gifts: [item: string, count: number][][] = [
  [
    [ofJob(0), 1],
    ['280301', 100],
    ['280101', coins(30, 20)],
    ['290601', 2],
  ],
  [
    [ofJob(1), 1],
    ['280301', 100],
    ['20021', 5],
    ['290601', 2],
  ],
  [
    ['EB233', 1],
    ['280301', 200],
    ['290801', 1],
    ['290601', 3],
  ],
]

const jobs = { to: ['ItemCfg', 'EquipCfg'], ids: idsOf } as const
function* idsOf(things: readonly (readonly [item: string, count: number])[]): Generator<string> {
  for (const [item] of things) yield* item.split('#')
}

export default rows(
  'OpenSvrSubActiveCfg',
  { points: { pid: 'OpenSvrActiveCfg', awardMagicPars: jobs } },
  gifts.map((awardMagicPars, i) => ({
    ...{ pid: ACTIVE_IDS.Activity_SC, id: `${ACTIVE_IDS.Activity_SC}_${i + 1}`, index: i + 1 },
    ...{ conditionMagic: 'paidDays', conditionMagicPars: [[i + 1]], awardMagicPars },
  })),
)
