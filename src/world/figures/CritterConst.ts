// Constants of the figures on the map. Their values are used in messages, tables and animation data.

/** What a figure is doing; this also chooses the frames. The numbers 7 to 9 and 15 to 19 aren't used. */
export enum ActionType {
  Stand = 0,
  /** A step of one cell. Pets and summoned creatures also walk two cells in a step. */
  WALK = 1,
  /** A step of two cells; also the slide of a knock-back. */
  RUN = 2,
  /** Preparing to cast a spell; also the pose while collecting. */
  PREPARE = 3,
  /** Casting a spell that takes a while. */
  YINCHANG = 4,
  HURTED = 5,
  DIE = 6,
  ATTACK = 10,
  /** Also the pose at the campfire. */
  ATTACK1 = 11,
  ATTACK2 = 12,
  /** The pose between two blows. */
  DAIJI = 13,
  ATTACK4 = 14,
  FOLLOWER_RUN = 20,
  COUNT = 21,
}
/** Whether a figure takes a step. */
export const isStep = (action: ActionType): boolean => action === ActionType.WALK || action === ActionType.RUN

/** Directions, clockwise from the top of the screen: the neighbours of d are (d + 7) % 8 and (d + 1) % 8. */
export enum DIR {
  DIR_UP = 0,
  DIR_UP_RIGHT = 1,
  DIR_RIGHT = 2,
  DIR_DOWN_RIGHT = 3,
  DIR_DOWN = 4,
  DIR_DOWN_LEFT = 5,
  DIR_LEFT = 6,
  DIR_UP_LEFT = 7,
}

export enum CritterType {
  /** As a filter it matches every type. */
  NONE = 0,
  NPC = 100,
  PLAYER = 101,
  MONSTER = 102,
  /** An item on the ground. */
  ITEM = 103,
  /** A partner (伙伴), who fights for a player. */
  PET = 104,
  /** Something to collect, such as a herb or a flag. */
  COLLECT = 105,
  TRAP = 106,
  /** A townsperson with the abilities of a monster. No message contains any. */
  MONNPC = 110,
  /** A pet (宠物), which follows a player and may collect items. */
  FOLLOWER = 111,
  /** The player's own figure. */
  SELF = 999,
}

/** The layers of a figure. The id of a layer's model is the attribute `net_cloth` plus this number. */
export enum ModelType {
  Cloth = 0,
  Weapon = 1,
  Wing = 2,
  Effect = 3,
  Hat = 4,
  Shield = 5,
  /** Mounts have no models, so these two layers stay empty. */
  Mount_Up = 6,
  Mount_Down = 7,
  // biome-ignore lint/suspicious/noDuplicateEnumValues: shadows use the effect's layer
  Shadow = 3,
  /** The end of loops over the layers, which leave out the mounts. */
  Max = 6,
}

/** Kinds of figures that can make their cells impassable. */
export enum MAP_SWITCH {
  player_block = 0,
  monster_block = 1,
  count = 2,
}

/** The status of cells that have no value in the map file. */
export enum MAP_STATE {
  NORMAL = 0,
  /** Outside of the map. */
  BLOCK = 1,
  MARK = 2,
}

/** The kinds of ground; from `HINDER` on a cell can't be walked on. */
export enum ROAD_TYPE {
  ROAD = 0,
  MEADOW = 1,
  SANDY = 2,
  WATER = 3,
  LAVA = 4,
  DEEPWATER = 5,
  HINDER = 6,
  WALL = 7,
  CLIFF = 8,
  CANNOTJUMP = 9,
}

/** The purpose of an automatic walk. */
export enum MOVE_TYPE {
  default = 0,
  move_to_pos = 1,
  /** To a townsperson, whose cell may be blocked. */
  move_to_npc = 2,
  /** By hand: the joystick, or a finger on the map. */
  touch_to_pos = 3,
}

/** The `quality` of bosses. */
export const BOSS = 3
/** The `quality` of rare bosses. */
export const RARE_BOSS = 4
/** The `mainType` of creatures that somebody has summoned. */
export const SUMMONED = 888
/** The `subType` of altars, for which guilds fight. */
export const ALTAR = 1001
/** The `subType` of flags, for which guilds fight. */
export const FLAG = 99201

export class CritterConst {
  /** The folders of the layers' models. */
  static readonly Model_Path: readonly string[] = ['cloth/', 'weapon/', 'wing/', 'effect/', 'hat/', 'shield/']
}
