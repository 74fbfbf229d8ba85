import { itemManager } from '../../needs/itemManager'
import { PANEL_ID } from '../panels/PANEL_ID'
import { hasWindow } from '../panels/windows'

export enum TIPS_TYPE {
  NORMAL_TIPS = 1,
  ITEM_TIPS = 2,
  SKILL_TIPS = 3,
  BUFF_TIPS = 4,
  TALENT_TIPS = 5,
  SPECIAL_SKILL_TIPS = 6,
}

/** The view of each kind of tip; that of an item depends on the item. */
export const tipsViews: Partial<Record<TIPS_TYPE, PANEL_ID>> = {
  [TIPS_TYPE.NORMAL_TIPS]: PANEL_ID.NormalTips,
  [TIPS_TYPE.SKILL_TIPS]: PANEL_ID.SkillTips,
  [TIPS_TYPE.BUFF_TIPS]: PANEL_ID.BuffTips,
  [TIPS_TYPE.TALENT_TIPS]: PANEL_ID.TalentTips,
  [TIPS_TYPE.SPECIAL_SKILL_TIPS]: PANEL_ID.SpecialSkillTips,
}

/** What some items give when they are used has a view that shows it off. */
const gifts = new Map([
  ['M_AddTitle', PANEL_ID.TitleTips],
  ['M_AddFashion', PANEL_ID.FashionTips],
])
const GIVING = [38, 50]
const LIKE_EQUIPMENT = 2622
const SPECIAL = 2709
const SPECIAL_MAIN = 34

interface ItemKind {
  isEquip: boolean
  /** The gifts in the order in which the row names them. */
  gifts: PANEL_ID[]
  main: number
  two: number
}

function kindOf(item: unknown): ItemKind | null {
  const { id = '' } = (item ?? {}) as { id?: string | number }
  const row = itemManager.getCfgById(id)
  if (!row) return null
  const [main, two] = [Number(row.typeMain), Number(row.typeTwo)]
  return {
    isEquip: itemManager.isEquipment(id) || two === LIKE_EQUIPMENT,
    gifts: GIVING.includes(main) ? (row.useAttr ?? []).flatMap(use => gifts.get(use) ?? []) : [],
    main,
    two,
  }
}

/** For a slot: what an item gives wins over what it is. */
export function itemView(item: unknown): PANEL_ID | null {
  const kind = kindOf(item)
  if (!kind) return null
  const special = kind.two === SPECIAL ? PANEL_ID.ItemSpecialTips : undefined
  return kind.gifts[0] ?? special ?? (kind.isEquip ? PANEL_ID.EquipTips : PANEL_ID.ItemTips)
}

/** For a link, which has rules of its own: equipment wins over all. */
export function linkedItemView(item: unknown): PANEL_ID | null {
  const kind = kindOf(item)
  if (!kind) return null
  if (kind.isEquip) return PANEL_ID.EquipTips
  if (kind.main === SPECIAL_MAIN) return PANEL_ID.ItemSpecialTips
  return kind.gifts.at(-1) ?? PANEL_ID.ItemTips
}

/** What nobody has built yet is told by the view of plain itemManager. */
export function builtView(view: PANEL_ID | null): PANEL_ID | null {
  return view && !hasWindow(view) ? PANEL_ID.ItemTips : view
}
