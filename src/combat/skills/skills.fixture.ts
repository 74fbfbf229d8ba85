// Names for the skills in tests.

/** The base ids of skills. The full id of a skill also contains its level: see `atLevel`. */
export const SKILL = {
  // warrior
  slash: 10000,
  halfMoon: 10010,
  charge: 10020,
  thrust: 10030,
  flamingSlash: 10040,
  dragonWhirl: 10050,
  fury: 10060,

  // mage
  lightning: 11000,
  beam: 11010,
  fireWall: 11020,
  magicShield: 11030,
  iceStorm: 11040,
  meteors: 11050,

  // taoist
  fireCharm: 12000,
  poison: 12010,
  invisibility: 12020,
  soulSword: 12030,
  summonTiger: 12040,
  healingMist: 12060,
  summonDragon: 12070,

  // the healing spells of the warrior and the mage
  warriorHealing: 13070,
  mageHealing: 13170,

  // every job
  changeOfStars: 14001,
  soulCapture: 15001,
  demonChild: 19001,
  stormySea: 19002,
} as const

/** The full id of a skill at a level. */
export const atLevel = (skill: number, level: number): string => `${skill}${String(level).padStart(3, '0')}`
