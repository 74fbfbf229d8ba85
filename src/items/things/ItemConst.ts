// biome-ignore-all lint/suspicious/noDuplicateEnumValues: some places have two names
// The numbers and ids of the item model: containers, slots, kinds of items, and items that code names.

/**
 * The containers of items, for each player. A piece of equipment has the number of the container in which it is worn as
 * its `otherIndex`, and mostly also as its `typeMain`. Where two names have the same value, the second one is what
 * `ItemIndex[value]` gives.
 */
export enum ItemIndex {
  None = -1,
  /** the bag */
  packge = 0,
  storage = 1,
  /** the ten ordinary pieces that everybody wears */
  equip = 2,
  /** single special pieces, like the ring of speed */
  equipNormal = 3,
  /** gear of the zodiac (生肖) */
  xingzuoEquip = 4,
  /** gear of the heavenly stars (天罡) */
  tiangangEquip = 5,
  /** gear of the arena (竞技装备) */
  jingji = 6,
  /** divine beasts (神兽) */
  shenshou = 7,
  /** holy artifacts (圣器) */
  shengqi = 8,
  /** immortal artifacts (仙器) */
  xianQi = 9,
  /** divine authority (神权): its pieces are used up to activate a slot */
  shenQuan = 10,
  /** divine pieces (神装) */
  shenzhuang = 11,
  /** hat (斗笠), shield (护盾), mystic blade (玄兵), dragon soul (龙魂) and jade seal (玉玺) */
  doulihudun = 12,
  /** fierce beasts (凶兽) */
  xiongshou = 13,
  /** the worn destinies (命格) */
  equipLieMing = 14,
  /** destinies that the player has just won */
  lieMingPackge = 15,
  renhun = 15,
  /** destinies that he keeps */
  mingGePackge = 16,
  /** constellations (星宿) */
  xingxiuEquip = 17,
  /** talismans of Pangu (盘古符) */
  pangufu = 18,
  /** the four swords (四剑) that players buy; the page of the soul rings (魂环) shows them, too */
  bafuqequip = 19,
  /** finds of treasure hunts (寻宝) */
  xunbaoBag = 20,
  /** holy beasts (圣兽) */
  shengshou = 21,
  /** old divine weapons (神兵) */
  oldshenbing = 22,
  /** Nezha's set (哪吒套装) */
  nezhaEquip = 23,
  /** gear of gods and demons (神魔) */
  vereDiEquip = 24,
  baguaEquip = 24,
  vereDiSSEquip = 25,
  /** ornaments for the gear of gods and demons (神饰) */
  shenShiEquip = 26,
  peishiEquip = 26,
  /** finds of the treasure mirrors (宝鉴) */
  baoJianBag = 27,
  /** old demonic weapons (魔兵) */
  oldmobing = 28,
  /** spirit treasures (灵宝) */
  lingbao = 29,
  lianQi = 29,
  /** the worn spirits (器灵) */
  qiling = 30,
  /** spirits that aren't worn */
  qilingBag = 31,
  /** gear of the demon dragon (魔龙装备) */
  moLongEquip = 32,
  /** gear of Pangu (盘古装备) */
  panguPageEquip = 33,
  /** gear of the dragon slayer (屠龙装备) */
  TuLongEquip = 34,
  /** gear of heaven's emperor (天帝装备) */
  tianDiEquip = 35,
  /** the number of containers */
  Max = 36,
}

/** Slots of worn equipment that code names. */
export enum ItemPlace {
  // in the container `equip`
  WEAPON = 0,
  CLOTHES = 1,
  // in the container `doulihudun`
  PLACE_HAT = 0,
  PLACE_SHIELD = 1,
  /** mystic blade (玄兵) */
  XUANBING = 2,
  /** dragon soul (龙魂) */
  LONGHUN = 3,
  /** jade seal (玉玺) */
  YUXI = 4,
}

/** What has happened to an item in `ITEM_CHANGE`. */
export enum ItemAction {
  /** it was removed */
  item_change_del = 1,
  /** it arrived */
  item_change_add = 2,
  /** its stack grew or shrank */
  item_change_count = 3,
  /** it left the bag for another container */
  item_change_index = 4,
}

/** The table that has the item's row: `ItemCfg` or `EquipCfg`. */
export enum ItemType {
  Item = 0,
  Equip = 1,
}

/** Currencies that are shown as items. `RES_n` is the one with the number n in the tables. */
export const FAKE_ITEM = {
  /** coins (元宝) */
  MONEY: '280001',
  /** bound coins (绑定元宝) */
  MONEY_BIND: '280101',
  /** charms (灵符) */
  GOLD: '280201',
  /** bound charms (绑定灵符) */
  GOLD_BIND: '280301',
  /** 屠龙币, the coin of merged servers */
  JINGHUA: '250301',
  /** honour (荣誉) */
  RONGYU: '280701',
  RES_1: '280101',
  RES_2: '280201',
  RES_3: '250301',
  RES_4: '280001',
  RES_5: '280701',
  RES_6: '280301',
  /** not in use: there is no item with this id */
  RES_7: '111',
} as const

/** More items that code names; see also `ITEM` in `content/items/ids.ts`. */
export const ITEM_ID = {
  /** 稀世通宝, a voucher that pays like real money once there are no more of `RECHARGE_ITEM_ID` */
  RMB_ITEM_ID: '280401',
  /** 赞助代金券, the coupon for a sponsorship */
  FirstRecharge_YHJ: '322001',
  /** 补天神石, a stone that pays for some kinds of growth */
  HDSS_ID: '100000',
  /** 战令经验, experience of the battle pass */
  ZL_EXP: '302601',
  /** 通宝, a voucher that pays like real money */
  RECHARGE_ITEM_ID: '280402',
} as const

/** The pictures of the ten ordinary slots, in the order of the slots. `folder` is empty or ends with "/". */
const places = (folder: string) =>
  ['wuqi', 'yifu', 'toukui', 'xianglian', 'zuowan', 'youwan', 'zuojie', 'youjie', 'yaodai', 'xiezi'].map(
    place => `${folder}role_icon_${place}`,
  )

export const ItemConst = {
  /** 随机传送石 brings the player to a random place of the map. */
  RandomItemId: '290302',
  /** 回城石 brings him to the city. */
  GoHomeItemId: '290201',
  /** 回春丹 restores life. */
  QUICK_ITEM3: '290001',
  /** 金刚符, which is put on the quick bar when the player gets it. */
  QUICK_ITEM4: '210005',
  /** A young spirit (器灵), with which full-grown ones pay for further levels. It is in the bag of spirits. */
  YOUNG_SPIRIT: 'SMWS340001',
  /** `typeMain` of skill books. */
  SKILL_BOOK_TYPE: 39,
  // pictures of empty slots
  rolePlaceImgs: places(''),
  roleVereDiPlaceImgs: places('veredi/'),
  roleShenShiPlaceImgs: ['douli', 'hudun', 'xueyu', 'hunzhu', 'zhangu', 'zhanqi', 'neijia', 'tianshu'].map(
    place => `shenshi/role_ss_${place}`,
  ),
  // not in use
  GoFamilyItemId: '220701',
  SKILL_BOOK_TYPE2: 2701,
  ItemRightIcon: [...'abcdefghijlmnopqstuvwxz'],
} as const

// ---- kinds of items ----

/** The `typeTwo`, as text, of the pieces of dragon souls (龙魂), mystic blades (玄兵) and jade seals (玉玺). */
export const TYPE2_LONGHUN = '301'
export const TYPE2_XUANBING = '300'
export const TYPE2_YUXI = '302'
// not in use
export const TYPE2_USEXUANBING = '304'
export const TYPE2_SHENQUAN = '300'
/** The `typeMain` of cards of the codex (图鉴). */
export const TYPE_TUJIAN = 41
/** The `typeMain` of treasure mirrors (宝鉴). */
export const TYPE_BAOJIAN = 52
