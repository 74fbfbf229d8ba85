// biome-ignore-all lint/suspicious/noDuplicateEnumValues: some places have two names
// The numbers and ids of the item model: containers, slots, kinds of items, and items that code names.

/** The containers. Where two names have the same value, the second one is what `ItemIndex[value]` gives. */
export enum ItemIndex {
  None = -1,
  packge = 0,
  storage = 1,
  equip = 2,
  equipNormal = 3,
  xingzuoEquip = 4,
  tiangangEquip = 5,
  jingji = 6,
  shenshou = 7,
  shengqi = 8,
  xianQi = 9,
  shenQuan = 10,
  shenzhuang = 11,
  doulihudun = 12,
  xiongshou = 13,
  equipLieMing = 14,
  lieMingPackge = 15,
  renhun = 15,
  mingGePackge = 16,
  xingxiuEquip = 17,
  pangufu = 18,
  bafuqequip = 19,
  xunbaoBag = 20,
  shengshou = 21,
  oldshenbing = 22,
  nezhaEquip = 23,
  vereDiEquip = 24,
  baguaEquip = 24,
  vereDiSSEquip = 25,
  shenShiEquip = 26,
  peishiEquip = 26,
  baoJianBag = 27,
  oldmobing = 28,
  lingbao = 29,
  lianQi = 29,
  qiling = 30,
  qilingBag = 31,
  moLongEquip = 32,
  panguPageEquip = 33,
  TuLongEquip = 34,
  tianDiEquip = 35,
  Max = 36,
}

/** Slots of worn equipment: 0 and 1 of `equip`, 0 and 1 of `doulihudun`, then those of special pieces. */
export enum ItemPlace {
  WEAPON = 0,
  CLOTHES = 1,
  PLACE_HAT = 0,
  PLACE_SHIELD = 1,
  XUANBING = 2,
  LONGHUN = 3,
  YUXI = 4,
}

/** What has happened to an item in `ITEM_CHANGE`. */
export enum ItemAction {
  item_change_del = 1,
  item_change_add = 2,
  item_change_count = 3,
  item_change_index = 4,
}

/** The table that has the item's row: `ItemCfg` or `EquipCfg`. */
export enum ItemType {
  Item = 0,
  Equip = 1,
}

/** Currencies that are shown as items. `RES_n` is the one with the number n in the tables. */
export const FAKE_ITEM = {
  MONEY: '280001',
  MONEY_BIND: '280101',
  GOLD: '280201',
  GOLD_BIND: '280301',
  JINGHUA: '250301',
  RONGYU: '280701',
  RES_1: '280101',
  RES_2: '280201',
  RES_3: '250301',
  RES_4: '280001',
  RES_5: '280701',
  RES_6: '280301',
  RES_7: '111',
} as const

export const ITEM_ID = {
  RMB_ITEM_ID: '280401',
  FirstRecharge_YHJ: '322001',
  HDSS_ID: '100000',
  ZL_EXP: '302601',
  RECHARGE_ITEM_ID: '280402',
} as const

/** The pictures of the ten ordinary slots, from a folder. */
const places = (folder: string) =>
  ['wuqi', 'yifu', 'toukui', 'xianglian', 'zuowan', 'youwan', 'zuojie', 'youjie', 'yaodai', 'xiezi'].map(
    place => `${folder}role_icon_${place}`,
  )

export const ItemConst = {
  RandomItemId: '290302',
  GoHomeItemId: '290201',
  QUICK_ITEM3: '290001',
  QUICK_ITEM4: '210005',
  GoFamilyItemId: '220701',
  /** An item that pays for levels. It is in the bag of spirits (器灵). */
  YOUNG_SPIRIT: 'SMWS340001',
  /** `typeMain` of skill books. */
  SKILL_BOOK_TYPE: 39,
  SKILL_BOOK_TYPE2: 2701,
  ItemRightIcon: [...'abcdefghijlmnopqstuvwxz'],
  // pictures of empty slots
  rolePlaceImgs: places(''),
  roleVereDiPlaceImgs: places('veredi/'),
  roleShenShiPlaceImgs: ['douli', 'hudun', 'xueyu', 'hunzhu', 'zhangu', 'zhanqi', 'neijia', 'tianshu'].map(
    place => `shenshi/role_ss_${place}`,
  ),
} as const

export const TYPE2_LONGHUN = '301'
export const TYPE2_XUANBING = '300'
export const TYPE2_USEXUANBING = '304'
export const TYPE2_YUXI = '302'
export const TYPE2_SHENQUAN = '300'
export const TYPE_TUJIAN = 41
export const TYPE_BAOJIAN = 52
