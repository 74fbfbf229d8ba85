// Partners: creatures that fight beside one. The first grows with its owner; others are looks that it can take.
import { materialOf } from '../materials'
import { character, gives, HIGHEST, magics, step, times } from '../progression'

const SYSTEM = 'so_chongwu'
/** Eight tiers of ten stars. */
const LEVELS = 80
/** What it gives its owner; the rest is in its claws, which strike with a part of the owner's own force. */
const SHARED = 0.7
const CLAWS = 0.12

/** Grown up it looks different. */
const [CUB, GROWN] = [605201, 605202]
const GROWN_FROM = 31

export const levels = Array.from({ length: LEVELS + 1 }, (_, lv) => {
  const now = lv ? step(SYSTEM, lv, LEVELS) : null
  const next = lv && lv < LEVELS ? step(SYSTEM, lv + 1, LEVELS) : null
  const [magicAttr, magicAttrPars] = now ? magics(times(SHARED, now.gives)) : [[], []]
  const model = lv < GROWN_FROM ? CUB : GROWN
  return {
    lv,
    name: lv < GROWN_FROM ? '小白虎' : '白虎',
    resId: model,
    bigResId: model,
    magicAttr,
    magicAttrPars,
    hbMaigicAttrPars: [Math.round(character(now?.level ?? 1).attack * CLAWS)],
    ...(next && {
      needItem: [[materialOf(SYSTEM), next.material]] as [string, number][],
      needMoney: next.coins,
    }),
  }
})

interface Skin {
  id: string
  name: string
  model: number
  /** With all of its stars. */
  grown: number
  /** What brings it, and from which level on bosses have it. */
  item: string
  thing: string
  icon: string
  from: number
  skill: string
}
export const skins: readonly Skin[] = [
  {
    id: '1',
    name: '青鸾',
    model: 605203,
    grown: 605213,
    item: '260121',
    thing: '青鸾翎',
    icon: 'feather',
    from: 30,
    skill: '伙伴的攻击更猛。',
  },
  {
    id: '2',
    name: '雪狐',
    model: 605204,
    grown: 605214,
    item: '260122',
    thing: '雪狐铃',
    icon: 'ringing-bell',
    from: 60,
    skill: '伙伴的攻击更猛。',
  },
  {
    id: '3',
    name: '玄冥兽',
    model: 605205,
    grown: 605215,
    item: '260123',
    thing: '玄冥角',
    icon: 'horned-skull',
    from: 100,
    skill: '伙伴的攻击更猛。',
  },
]

const STARS = 5
/** Stars after the first take the partner's usual food. */
const MEALS = 20
/** The share of what the partner gives its owner at that level that each star of a skin adds. */
const STAR = 0.04
/** How much harder it strikes with each star, in percent. */
const FIERCER = 4

export const skinLevels = skins.flatMap(({ id, item, from, skill }) =>
  Array.from({ length: STARS + 1 }, (_, lv) => {
    const [magicAttr, magicAttrPars] = lv
      ? magics(times(STAR * lv, gives(SYSTEM, Math.min(HIGHEST, from + 40))))
      : [[], []]
    const price: [string, number][] = lv ? [[materialOf(SYSTEM), MEALS * lv]] : [[item, 1]]
    return {
      id,
      lv,
      magicAttr,
      magicAttrPars,
      hbMaigicAttr: ['partnerHurtRate'],
      hbMaigicAttrPars: [(FIERCER * lv) / 100],
      skillIcon: 'claw-slashes',
      ...(lv && { skillShow: [['伙伴伤害', FIERCER * lv]] as [string, number][] }),
      skilldesc: lv
        ? `幻化时${skill}每星多${FIERCER}%，${lv}星多${FIERCER * lv}%。`
        : `激活后，幻化时${skill}每星多${FIERCER}%。`,
      ...(lv < STARS && { needItem: price }),
    }
  }),
)

// ---- partner and owner as one ----

/** Stars of a tier. From the second one on both can become one, each further one makes more of it. */
const TIER = 10
export const fusionLevel = (level: number): number => Math.max(0, Math.ceil(level / TIER) - 1)
export const fusion = {
  name: '同心合体',
  /** The part of its owner's life below which a fight brings it, how long it lasts, and how long both rest then, in ms. */
  below: 1 / 3,
  time: 12_000,
  rest: 120_000,
  /** What the owner has of it: a part of its life at once, and so much more attack, in percent. */
  heals: (lv: number): number => 9 + lv,
  attack: (lv: number): number => 8 + 2 * lv,
  buff: (lv: number): string => `HB_HeTi${lv}`,
  icon: '15100',
}
export const fusionLevels = Array.from({ length: fusionLevel(LEVELS) }, (_, i) => i + 1)
