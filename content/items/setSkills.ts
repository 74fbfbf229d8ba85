// The skills of players who wear a whole set. Times are in ms, `gain` and `power` are shares of the attack.

export const setSkills = {
  /** The skill of the zodiac set (生肖). */
  stars: { id: 14001, name: '星辰变', cd: 60_000, time: 12_000, gain: (lv: number) => 0.1 + 0.04 * (lv - 1) },
  /** The skill of the Nezha set (哪吒套装). */
  lotus: { id: 19001, name: '魔童降临', cd: 45_000, power: (lv: number) => 3 + 0.5 * (lv - 1) },
  /** The skill of the Nezha set from its second tier on, in place of `lotus`. */
  sea: { id: 19002, name: '哪吒闹海', since: 2, cd: 45_000, power: (lv: number) => 4.5 + 0.5 * (lv - 1) },
} as const

/** The buffs that the skills give their user, one for each level of the skill. */
export const setBuffs = { stars: (lv: number): string => `SX_XingChenBian${lv}` }
