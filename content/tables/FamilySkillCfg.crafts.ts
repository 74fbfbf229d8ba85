import { LEVELS, lessons, STEPS } from '../guilds'
import { rows } from '../rows'

// What makes no stronger, but richer. Each level of a guild brings one of theirs.
const crafts = [
  { id: '5', name: '熔炼诀', icon: 'anvil', attribute: 'componseRate', adds: 0.01 },
  { id: '6', name: '拆解诀', icon: 'claw-hammer', attribute: 'decomposeRate', adds: 0.02 },
]
/** They cost as much as two steps of what is learnt for fights. */
const COST = 2
const prices = lessons('hp').map(({ costContribute }) => costContribute * COST)

export default rows(
  'FamilySkillCfg',
  { key: ['id', 'lv'] },
  crafts.flatMap(({ id, name, icon, attribute, adds }) =>
    Array.from({ length: LEVELS + 1 }, (_, lv) => ({
      id,
      lv,
      name,
      icon,
      maxLv: LEVELS,
      needLv: Math.min(LEVELS, lv + 1),
      magicAttrs: [attribute],
      magicAttrsPars: [String(Math.round(100 * adds * lv) / 100)],
      costContribute: lv < LEVELS ? (prices[lv * STEPS] ?? 0) : 0,
    })),
  ),
)
