// What the shaders can draw: names for the numbers by which they choose a shape, and their other defines, such as BEARD
// or CAPE. The files in glsl/ have the shapes; some of them have a shape for a number that is missing here.

// ---- people: `{ ...plainMan, STYLE: HAIR.topknot, WEAPON: HELD.hammer }` ----

/**
 * The job (0: none) and the sex (1: a man) by which the shaders choose dress and face. The higher the TIER, the richer
 * the dress.
 */
export type Dress = { JOB: number; SEX: 0 | 1; TIER?: 1 | 2 }

/** A size for the shaders: text with a decimal point, since they take no whole numbers there. */
type Size = string

/** What is drawn on a person or an upright monster, if the figure has the part that draws it. */
export type FigureLook = Dress & {
  /** The monster (`FIEND` or `GOLEM`), or the wings of people (`WINGS`). */
  KIND?: number
  /** The hair and the hat (`HAIR`). */
  STYLE?: number
  /** What the right hand holds (`HELD`). */
  WEAPON?: number
  /** Further gear (`WORN`). */
  WEAR?: number

  // ---- the body ----
  /** How much thicker trunk and limbs are than a player's. */
  BULK?: Size
  /** Leaves out the head, where another part draws one. */
  HEADLESS?: 1
  /** Leaves out the legs, where another part draws what the figure stands or rides on. */
  LEGLESS?: 1
  /** Eyes without pupils. */
  GAZE?: 1

  // ---- hair ----
  /** The length of a beard. */
  BEARD?: Size
  /** No shadow of hair on the forehead. */
  BALD?: 1
  /** Leaves out the bamboo hat, where another part draws the hat. */
  HATLESS?: 1
  /** An official's cap in place of the bamboo hat. */
  JUDGE?: 1

  // ---- the heads of monsters ----
  /** Only the head of a monster, for other bodies. */
  HEAD?: 1
  /** A skull without a helmet. */
  BARE?: 1
  /** The head of a bear in place of the ox's. */
  BEAR?: 1
  /** Longer horns for an ox. */
  HORNS?: 1

  // ---- wings that are part of the body ----
  /** How far wings reach from the back. */
  REACH?: Size
  /** The size of wings of bone and skin. */
  SPAN?: Size

  // ---- the ornaments of bosses, in glsl/regalia.glsl ----
  /** A general's pennants, behind his back. */
  PENNANTS?: 1
  /** A burning wheel behind the back. */
  FIRE?: 1
  /** A wheel of swords behind the back. */
  BLADES?: 1
  /** The stars of the Big Dipper behind the back. */
  STARS?: 1
  /** The ribs of a dragon behind the back. */
  RIBS?: 1
  /** An immortal's scarf. */
  STOLE?: 1
  /** Drums of thunder behind the back. */
  DRUMS?: 1
  /** The wheel of a ship behind the back. */
  HELM?: 1
  /** A disc behind the back (`DISC`). */
  MOON?: number
  /** A tree of coins behind the back. */
  RICHES?: 1
  /** The number of a fox's tails. */
  TAILS?: number
  /** The sting and the claws of a scorpion. */
  STING?: 1
  /** A cape with a high collar. */
  CAPE?: 1
  /** The body of a snake in place of legs. */
  COILS?: 1
  /** The body of a scorpion in place of legs. */
  CRAWLS?: 1
  /** Crystals on the shoulders. */
  SHARDS?: 1
  /** Tusks on the shoulders. */
  TUSKS?: 1
  /** An emperor's board with strings of pearls, on the head. */
  BOARD?: 1
  /** The cap of the god of wealth. */
  FORTUNE?: 1
  /** The ears of a fox. */
  EARS?: 1
  /** A crown with spikes. */
  SPIKES?: 1
  /** The size of that crown. */
  CROWNED?: Size
}
export const plainMan = { JOB: 0, SEX: 1 } as const
export const plainWoman = { JOB: 0, SEX: 0 } as const
export const warriorMan = { JOB: 1, SEX: 1 } as const
export const warriorWoman = { JOB: 1, SEX: 0 } as const
export const mageMan = { JOB: 2, SEX: 1 } as const
export const mageWoman = { JOB: 2, SEX: 0 } as const
export const taoistMan = { JOB: 3, SEX: 1 } as const
export const taoistWoman = { JOB: 3, SEX: 0 } as const

/** STYLE: hair in glsl/hair.glsl. The styles with a hat fit under any hat; HATLESS leaves the bamboo hat out. */
export const HAIR = { topknot: 1, buns: 2, topknotWithHat: 3, bunsWithHat: 4 } as const

/** WEAPON: what a figure holds in its right hand, in glsl/weapon.glsl. */
export const HELD = {
  sabre: 1,
  flamingSword: 2,
  staff: 3,
  sword: 4,
  club: 5,
  axe: 6,
  spear: 7,
  hammer: 8,
  cane: 9,
  trident: 10,
  halberd: 11,
  crossbow: 12,
  parasol: 13,
  ballAndChain: 14,
  bow: 15,
  monkStaff: 16,
  fishingRod: 17,
  pinwheel: 18,
  brush: 19,
  anchor: 20,
  scythe: 21,
  lantern: 22,
  goldenMallet: 23,
} as const

/** WEAR: further gear of monsters and townspeople, in glsl/wear.glsl. */
export const WORN = {
  mask: 1,
  turban: 2,
  charmedHat: 3,
  helmet: 4,
  hornedHelmet: 5,
  clayKnot: 6,
  fins: 7,
  chains: 8,
  ghostFlame: 9,
  fishTail: 10,
  moreArms: 11,
  furAndQuiver: 12,
  monkRobe: 13,
  headscarf: 14,
  strawCape: 15,
  eyePatch: 16,
  childBuns: 17,
} as const

/** Wings, whose shapes are in several files of glsl/, such as feathers.glsl and crystals.glsl. */
export const WINGS = {
  plain: 1,
  phoenix: 2,
  ice: 3,
  butterfly: 4,
  roc: 5,
  ghost: 6,
  holy: 7,
  cosmic: 8,
  inkDragon: 11,
  blossoms: 12,
  fire: 13,
} as const

// ---- monsters ----

/** A boss in the rich armour of warriors. */
export const armour = { ...warriorMan, TIER: 2 } as const
/** A boss in the rich robe of mages. */
export const robe = { ...mageMan, TIER: 2 } as const
/** A boss in the rich dress of taoists. */
export const habit = { ...taoistMan, TIER: 2 } as const
/** A female boss in the rich robe of mages. */
export const lady = { ...mageWoman, TIER: 2, STYLE: HAIR.buns } as const

/** Upright monsters in glsl/fiend.glsl. Ox, horse, wolf and dragon are only heads, for dressed bodies. */
export const FIEND = { imp: 1, bones: 2, tree: 3, ox: 4, ape: 5, horse: 6, wolf: 7, dragon: 8 } as const
/** Puts only the head of a monster on a dressed body (HEAD), whose own head is left out (HEADLESS). */
export const MONSTER_HEAD = { HEAD: 1, HEADLESS: 1 } as const
/** MOON: the disc behind a boss, in glsl/regalia.glsl. */
export const DISC = { moon: 1, yinYang: 2 } as const
/** Golems in glsl/golem.glsl. */
export const GOLEM = { stone: 1, lava: 2, bronze: 3, star: 4, titan: 5 } as const
/** Spirits in glsl/spirit.glsl. */
export const SPIRIT = { ghost: 1, dragon: 2, whirlwind: 3, lantern: 4, paper: 5 } as const

/** What is drawn on an animal of `BEAST`. */
export type BeastLook = {
  /** A tiger in place of the wolf. */
  TIGER?: 1
  /** The number of a fox's tails. */
  TAILS?: number
  /** Flames over a fox's tails. */
  WISPS?: 1
  /** The tail and the claws of a scorpion, on a spider. */
  STING?: 1
  /** Ice in place of fire. */
  FROST?: 1
  /** The tail of a bird (`TAIL`). */
  TRAIN?: number
  /** A snake around a turtle. */
  SERPENT?: 1
  /** The number of a serpent's heads. */
  HEADS?: number
  /** Horns, which make the serpent a dragon. */
  HORNS?: 1
  /** A long dragon, which flies in curves. */
  LONG?: 1
  /** What a long dragon flies over (`BELOW`). */
  CLOUDS?: number
  /** The wings of a long dragon. */
  WINGS?: 1
  /** The burning pearl of a long dragon. */
  PEARL?: 1
  /** Crystals on the back. */
  SHARDS?: 1
  /** Gold on a turtle, coins on a bird. */
  RICHES?: 1
}
/** Animals in glsl/beast.glsl. */
export const BEAST = { wolf: 1, fox: 2, spider: 3, bird: 4, turtle: 5, serpent: 6 } as const
/** TRAIN: the tails of birds. */
export const TAIL = { peacock: 1, fire: 2, luan: 3 } as const
/** CLOUDS: what a long dragon flies over. */
export const BELOW = { clouds: 1, waves: 2 } as const
/** What is drawn on an animal of `WALKER`. */
export type WalkerLook = {
  /** A white goat in place of the qilin. */
  GOAT?: 1
  /** Gems that grow out of a bull. */
  SHARDS?: 1
  /** Coins and gold on a bull's back. */
  RICHES?: 1
}
/** Animals on four legs in glsl/walkers.glsl. */
export const WALKER = {
  boar: 1,
  snowWolf: 2,
  lion: 3,
  rhino: 4,
  boneDog: 5,
  hound: 6,
  qilin: 7,
  bear: 8,
  oneLeggedOx: 9,
  bull: 10,
} as const
/** Animals with a shell in glsl/crawlers.glsl. */
export const CRAWLER = { beetle: 1, scorpion: 2, crab: 3 } as const
/** Snakes in glsl/snake.glsl. */
export const SNAKE = { crawling: 1, coiled: 2 } as const
/** Lizards in glsl/lizard.glsl. */
export const LIZARD = { rocky: 1, burning: 2 } as const
/** Flying animals without feathers in glsl/flyers.glsl. */
export const FLYER = { bat: 1, moth: 2 } as const

// ---- things ----

/** Things on the map, in glsl/thing.glsl. */
export const THING = {
  herb: 1,
  ore: 2,
  chest: 3,
  campfire: 4,
  banner: 5,
  statue: 6,
  household: 7,
  candles: 8,
  sealedStone: 9,
  arms: 10,
  coral: 11,
  throne: 12,
  pearl: 13,
} as const
/** Treasures that float next to players, in glsl/relic.glsl. */
export const RELIC = {
  bell: 1,
  lamp: 2,
  gourd: 3,
  mirror: 4,
  pearl: 5,
  seal: 6,
  pagoda: 7,
  cauldron: 8,
  toad: 9,
  swordCase: 10,
} as const
/** Weapons of the wardrobe, in glsl/treasure.glsl. */
export const WARDROBE_WEAPON = {
  parasol: 1,
  glaive: 2,
  iceSword: 3,
  phoenixBlade: 4,
  dragonSabre: 5,
} as const

// ---- icons ----

/** Weapons in glsl/arms.glsl. */
export const ARMS = { sabre: 1, greatsword: 2, staff: 3, sword: 4, axe: 5 } as const
/** Clothes and jewellery in glsl/garb.glsl. */
export const GARB = {
  cuirass: 1,
  mageRobe: 2,
  taoistRobe: 3,
  helmet: 4,
  necklace: 5,
  bracer: 6,
  ring: 7,
  belt: 8,
  boots: 9,
  bambooHat: 10,
} as const
/** Money, its containers and gifts, in glsl/riches.glsl. */
export const RICHES = {
  ingots: 1,
  coins: 2,
  largeCoin: 3,
  strongbox: 4,
  openChest: 5,
  pouch: 6,
  redEnvelope: 7,
  gift: 8,
  casket: 9,
  knapsack: 10,
  key: 11,
  token: 12,
  medal: 13,
  crown: 14,
  lantern: 15,
  firecrackers: 16,
  ticket: 17,
  stocking: 18,
  laurel: 19,
} as const
/** Stones, metals and glowing things, in glsl/minerals.glsl. */
export const MINERAL = {
  ruby: 1,
  sapphire: 2,
  emerald: 3,
  rainbowStone: 4,
  block: 5,
  ore: 6,
  crystals: 7,
  dust: 8,
  bars: 9,
  runeStone: 10,
  orb: 11,
  star: 12,
  flame: 13,
  drop: 14,
  heart: 15,
  sun: 16,
  swirl: 17,
  metalLump: 18,
  soulRing: 20,
} as const
/** Remedies, plants, charms and tools, in glsl/remedies.glsl. */
export const REMEDY = {
  flask: 1,
  pill: 2,
  herbs: 3,
  lotus: 4,
  feather: 5,
  bone: 6,
  cloth: 7,
  pouch: 9,
  pearls: 11,
  horn: 13,
  ghost: 15,
  bell: 16,
  paw: 17,
  spyglass: 18,
  compass: 19,
  drill: 20,
  gearWheel: 21,
} as const
/** Books, papers and other small things, in glsl/papers.glsl. */
export const PAPER = {
  book: 1,
  rolledScroll: 2,
  talisman: 3,
  leaves: 4,
  seal: 5,
  openScroll: 6,
  tablet: 7,
  flag: 8,
  magnifier: 10,
  fan: 11,
  sceptre: 12,
} as const
