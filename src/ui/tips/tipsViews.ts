import { itemManager } from '../../needs/itemManager'
import { PANEL_ID } from '../panels/PANEL_ID'
import { hasWindow } from '../panels/windows'

/** The kinds of tips, by what they explain. */
export enum TIPS_TYPE {
  /** a text */
  NORMAL_TIPS = 1,
  ITEM_TIPS = 2,
  SKILL_TIPS = 3,
  BUFF_TIPS = 4,
  TALENT_TIPS = 5,
  SPECIAL_SKILL_TIPS = 6,
}

/** The view for each kind of tip. For items, it depends on the item. */
export const tipsViews: Partial<Record<TIPS_TYPE, PANEL_ID>> = {
  [TIPS_TYPE.NORMAL_TIPS]: PANEL_ID.NormalTips,
  [TIPS_TYPE.SKILL_TIPS]: PANEL_ID.SkillTips,
  [TIPS_TYPE.BUFF_TIPS]: PANEL_ID.BuffTips,
  [TIPS_TYPE.TALENT_TIPS]: PANEL_ID.TalentTips,
  [TIPS_TYPE.SPECIAL_SKILL_TIPS]: PANEL_ID.SpecialSkillTips,
}

/** Views for what an item gives when it is used. */
const giftViews = new Map([
  ['M_AddTitle', PANEL_ID.TitleTips],
  ['M_AddFashion', PANEL_ID.FashionTips],
])
/** Values of `typeMain` for items whose gifts have views of their own. */
const GIFT_TYPES = [38, 50]
/** Values of `typeTwo`: items that are shown like equipment, and soul rings (魂环). */
const LIKE_EQUIPMENT = 2622
const SOUL_RING = 2709
/** The value of `typeMain` for soul rings. */
const SOUL_RING_MAIN = 34

interface ItemKind {
  isEquip: boolean
  /** Views for the item's gifts, in the order of its row. */
  gifts: PANEL_ID[]
  /** `typeMain` and `typeTwo` of the item's row: its kind, and the kind within that. */
  main: number
  two: number
}

/** What decides about the view of an item. Null if the tables don't have the item. */
function kindOf(item: unknown): ItemKind | null {
  const { id = '' } = (item ?? {}) as { id?: string | number }
  const row = itemManager.getCfgById(id)
  if (!row) return null
  const [main, two] = [Number(row.typeMain), Number(row.typeTwo)]
  return {
    isEquip: itemManager.isEquipment(id) || two === LIKE_EQUIPMENT,
    gifts: GIFT_TYPES.includes(main) ? (row.useAttr ?? []).flatMap(use => giftViews.get(use) ?? []) : [],
    main,
    two,
  }
}

/** The view for an item in a slot. Its first gift with a view of its own is more important than what the item is. */
export function itemView(item: unknown): PANEL_ID | null {
  const kind = kindOf(item)
  if (!kind) return null
  const ringView = kind.two === SOUL_RING ? PANEL_ID.ItemSpecialTips : undefined
  return kind.gifts[0] ?? ringView ?? (kind.isEquip ? PANEL_ID.EquipTips : PANEL_ID.ItemTips)
}

/**
 * The view for an item in a link. Unlike in a slot, equipment comes first, then soul rings, and of several gifts the
 * last one counts.
 */
export function linkedItemView(item: unknown): PANEL_ID | null {
  const kind = kindOf(item)
  if (!kind) return null
  if (kind.isEquip) return PANEL_ID.EquipTips
  if (kind.main === SOUL_RING_MAIN) return PANEL_ID.ItemSpecialTips
  return kind.gifts.at(-1) ?? PANEL_ID.ItemTips
}

/** Replaces a view that doesn't exist by the one for plain items. */
export function builtView(view: PANEL_ID | null): PANEL_ID | null {
  return view && !hasWindow(view) ? PANEL_ID.ItemTips : view
}
