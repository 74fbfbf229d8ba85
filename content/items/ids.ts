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
} as const
