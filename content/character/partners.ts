// The partner (伙伴), a creature that fights at the player's side: its levels, its skins, and the fusion with its owner.
import { materialOf } from '../materials'
import { character, HIGHEST_LEVEL, scaleStrength, step, strengthFrom, toAttributes } from '../progression'

const SYSTEM = 'so_chongwu'
/** Eight tiers of ten stars. */
const LEVELS = 80
/** The share of the planned strength that the owner gets as attributes. The rest is the partner's own damage. */
const SHARED = 0.7
/** The partner's attack, as a part of the owner's usual attack. */
const CLAWS = 0.12

/** The models of the young and of the grown partner, and the level at which it is grown. */
const CUB = 605201
const GROWN = 605202
const GROWN_FROM = 31

/** The rows of the partner's levels. */
export const levels = Array.from({ length: LEVELS + 1 }, (_, lv) => {
  const now = lv ? step(SYSTEM, lv, LEVELS) : null
  const next = lv && lv < LEVELS ? step(SYSTEM, lv + 1, LEVELS) : null
  const [magicAttr, magicAttrPars] = now ? toAttributes(scaleStrength(SHARED, now.gives)) : [[], []]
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
  /** The model of the skin with all of its stars. */
  grown: number
  /** The id of the item that unlocks it. */
  item: string
  /** The name of that item. */
  thing: string
  icon: string
  /** The level of the first bosses that drop the item. */
  from: number
}
/** The partner's other looks. */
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
  },
]

const STARS = 5
/** The effect of all skins, as their text says it. */
const EFFECT = '伙伴的攻击更猛。'
/** Further stars cost the partner's usual material: this many pieces for each star that the skin has. */
const MATERIAL_PER_STAR = 20
/** Each star of a skin adds this share of what the partner gives its owner at that level. */
const SHARE_PER_STAR = 0.04
/** Skins are as strong as planned for this many levels after the first bosses that drop them. */
const AHEAD = 40
/** The additional damage of the partner for each star, in percent. */
const DAMAGE_PER_STAR = 4

export const skinLevels = skins.flatMap(({ id, item, from }) =>
  Array.from({ length: STARS + 1 }, (_, lv) => {
    const [magicAttr, magicAttrPars] = lv
      ? toAttributes(
          scaleStrength(SHARE_PER_STAR * lv, strengthFrom(SYSTEM, Math.min(HIGHEST_LEVEL, from + AHEAD))),
        )
      : [[], []]
    const price: [string, number][] = lv ? [[materialOf(SYSTEM), MATERIAL_PER_STAR * lv]] : [[item, 1]]
    return {
      id,
      lv,
      magicAttr,
      magicAttrPars,
      hbMaigicAttr: ['partnerHurtRate'],
      hbMaigicAttrPars: [(DAMAGE_PER_STAR * lv) / 100],
      skillIcon: 'claw-slashes',
      ...(lv && { skillShow: [['伙伴伤害', DAMAGE_PER_STAR * lv]] as [string, number][] }),
      skilldesc: lv
        ? `幻化时${EFFECT}每星多${DAMAGE_PER_STAR}%，${lv}星多${DAMAGE_PER_STAR * lv}%。`
        : `激活后，幻化时${EFFECT}每星多${DAMAGE_PER_STAR}%。`,
      ...(lv < STARS && { needItem: price }),
    }
  }),
)

// ---- fusion (合体) ----

/** The stars of a tier. Fusion is possible from the second tier on, and gets stronger with each further one. */
const TIER = 10
/** The level of the fusion at a level of the partner; 0 while it isn't possible yet. */
export const fusionLevel = (level: number): number => Math.max(0, Math.ceil(level / TIER) - 1)
export const fusion = {
  name: '同心合体',
  /** The part of the owner's life below which it begins in a fight. */
  below: 1 / 3,
  /** How many ms it lasts. */
  time: 12_000,
  /** How many ms pass before the next one. */
  rest: 120_000,
  /** The part of his life by which the owner is healed, in percent. */
  heals: (lv: number): number => 9 + lv,
  /** The owner's additional attack, in percent. */
  attack: (lv: number): number => 8 + 2 * lv,
  buff: (lv: number): string => `HB_HeTi${lv}`,
  /** The picture of the buff. */
  icon: '15100',
}
export const fusionLevels = Array.from({ length: fusionLevel(LEVELS) }, (_, i) => i + 1)
