// Names for the skills in tests.

/** The base ids of skills. The full id of a skill also contains its level: see `atLevel`. */
export const SKILL = {
  /** 破风斩, the basic attack of warriors */
  slash: 10000,
  /** 半月斩 hits all enemies in front of the warrior. */
  halfMoon: 10010,
  /** 野蛮冲撞 carries the warrior to his target. */
  charge: 10020,
  /** 贯日刺 hits the cells in a line in front of the warrior. */
  thrust: 10030,
  /** 烈焰斩 */
  flameSlash: 10040,
  /** 旋龙舞 */
  whirl: 10050,
  /** 战神怒, the strong attack of warriors */
  rage: 10060,
  /** 雷电术, the basic attack of mages */
  lightning: 11000,
  /** 疾光术 */
  beam: 11010,
  /** 火墙 */
  fireWall: 11020,
  /** 魔法盾 */
  magicShield: 11030,
  /** 冰咆哮 */
  iceStorm: 11040,
  /** 流星火雨 */
  meteors: 11050,
  /** 灵火符, the basic attack of taoists */
  talisman: 12000,
  /** 施毒术 */
  poison: 12010,
  /** 隐身术 hides the taoist from monsters. */
  invisibility: 12020,
  /** 镇魂剑气 */
  soulSword: 12030,
  /** 召唤神兽 */
  summonTiger: 12040,
  /** 紫气东来 heals the taoist and his friends. */
  heal: 12060,
  /** 召唤骨龙 */
  summonDragon: 12070,
  /** 治疗术 of warriors */
  warriorHealing: 13070,
  /** 治疗术 of mages */
  mageHealing: 13170,
  /** 星辰变 comes with a set of gear, for every job. */
  changeOfStars: 14001,
  /** 摄魂 captures the souls of monsters, for every job. */
  soulCapture: 15001,
  /** 魔童降临 comes with a set of gear, for every job. */
  demonChild: 19001,
  /** 哪吒闹海 replaces 魔童降临 from the second tier of that set on. */
  stormySea: 19002,
} as const

/** The full id of a skill at a level. */
export const atLevel = (skill: number, level: number): string => `${skill}${String(level).padStart(3, '0')}`
