// Three things that take a new form every few levels. Each form is also a piece of gear that the player wears, like a
// hat: it is put on automatically and can't be taken off.
import { ItemPlace, TYPE2_LONGHUN, TYPE2_XUANBING, TYPE2_YUXI } from '../../src/items/things/ItemConst'
import type { SystemId } from '../systems'
import type { Track } from '../track'

interface Forms {
  system: SystemId
  /** The beginning of the pieces' ids. */
  mark: string
  slot: ItemPlace
  /** The code of its kind of item, and the name of that in tips. */
  kind: string
  type: string
  /** The number of levels of each form. */
  levels: number
  forms: readonly (readonly [name: string, icon: string, words: string])[]
}

export const forms = {
  mysticBlade: {
    system: 'so_xuanbingpage',
    mark: 'FB',
    slot: ItemPlace.XUANBING,
    kind: TYPE2_XUANBING,
    type: '玄兵',
    levels: 10,
    forms: [
      ['凝霜刃', 'katana', '寒气凝锋，触之成霜。'],
      ['碎冰剑', 'shard-sword', '剑出如冰裂，寒芒四散。'],
      ['玄冥戟', 'sharp-halberd', '玄冥之气，随戟而行。'],
      ['噬寒刀', 'croc-sword', '一刀落下，百里冰封。'],
      ['太阴神锋', 'energy-sword', '太阴为锋，万兵俯首。'],
    ],
  },
  /** The forms are named after the dragon's rise in the Book of Changes. */
  dragonSoul: {
    system: 'so_longhun',
    mark: 'FL',
    slot: ItemPlace.LONGHUN,
    kind: TYPE2_LONGHUN,
    type: '龙魂',
    levels: 5,
    forms: [
      ['潜龙', 'dragon-orb', '潜龙在渊，龙魂初醒。'],
      ['见龙', 'sea-dragon', '见龙在田，头角峥嵘。'],
      ['惕龙', 'spiked-dragon-head', '终日乾乾，夕惕若厉。'],
      ['跃龙', 'dragon-spiral', '或跃在渊，待时而动。'],
      ['飞龙', 'dragon-head', '飞龙在天，万灵俯首。'],
      ['亢龙', 'double-dragon', '亢龙长吟，声动九霄。'],
    ],
  },
  /** The forms are named after the animal on the seal. */
  jadeSeal: {
    system: 'so_yuxipage',
    mark: 'FY',
    slot: ItemPlace.YUXI,
    kind: TYPE2_YUXI,
    type: '玉玺',
    levels: 10,
    forms: [
      ['龟钮玺', 'tortoise', '龟寿延年，镇守一方。'],
      ['螭钮玺', 'gecko', '螭虎盘踞，号令千军。'],
      ['狮钮玺', 'lion', '雄狮踞印，威加四海。'],
      ['龙钮玺', 'wyvern', '受命于天，既寿永昌。'],
    ],
  },
} satisfies Record<string, Forms>
export const allForms: readonly Forms[] = Object.values(forms)

const formAt = ({ levels }: Forms, level: number): number => Math.ceil(level / levels)
/** The id of the piece of a form, from 1. */
export const pieceOf = ({ mark }: Forms, form: number): string => `${mark}${form}`
/** The id of the piece that a player wears at a level. */
export const pieceAt = (kind: Forms, level: number): string | undefined =>
  level ? pieceOf(kind, formAt(kind, level)) : undefined

/** The rows of all levels. Level 0 already shows the first form. */
export const rowsOf = (kind: Forms, track: Track) =>
  track.rows(({ level: lv, gives, price, due }) => {
    const form = Math.max(1, formAt(kind, lv))
    const [name, icon, words] = kind.forms[form - 1] ?? ['', '', '']
    return { lv, form, name, icon, words, needLv: due, ...gives, ...(price && { needItem: price }) }
  })
