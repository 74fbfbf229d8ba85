// Items that many files name. Coins have names of their own: `FAKE_ITEM`.
export const ITEM = {
  /** 复活珠 brings the player back to life where he fell. */
  revivalPearl: '20021',
  /** 灵珠 is a material of the furnace. */
  spiritPearl: '250203',
  /** 悟道丹 gives experience. */
  insightPill: '290601',
  /** 钱袋 gives coins. */
  purse: '290701',
  /** 背包扩展符 makes the bag larger. */
  bagExtension: '290801',
  /** 仓库扩展符 makes the storage larger. */
  storageExtension: '290802',
  /** 回春丹 restores life. */
  healingPotion: '290001',
  /** 聚灵散 restores mana. */
  manaPotion: '290101',
  /** 回城石 brings the player to the city. */
  homeStone: '290201',
  /** 随机传送石 brings the player to a random place of the map. */
  teleportStone: '290302',
  /** 行会令牌 is the price of founding a guild. */
  guildToken: '290901',
  /** 召集令 calls the members of a guild to the player. */
  guildCall: '290902',
  /** 灵草 is a common material of the furnace. */
  herb: '250101',
  /** 铁矿石 is a common material of the furnace. */
  ore: '250201',
  /** 兽骨 is a common material of the furnace. */
  bone: '250202',
} as const

/** Items that put something into the wardrobe: clothes, weapons and pets. */
export const FASHION_ITEM = {
  /** 凤冠霞帔 */
  bridalDress: '300301',
  /** 墨竹 */
  bambooCloak: '300302',
  /** 九龙袍 */
  dragonRobe: '300303',
  /** 霓裳羽衣 */
  featherDress: '300304',
  /** 雪狐裘 */
  snowFoxCoat: '300306',
  /** 涅槃战袍 */
  rebirthRobe: '300307',
  /** 油纸伞 */
  umbrella: '300401',
  /** 青龙刀 */
  dragonGlaive: '300402',
  /** 冰魄剑 */
  iceSword: '300403',
  /** 涅槃刃 */
  rebirthBlade: '300407',
  /** 玉龟 */
  jadeTurtle: '300602',
  /** 月兔 */
  moonRabbit: '300603',
  /** 小朱雀 */
  firebird: '300604',
} as const
