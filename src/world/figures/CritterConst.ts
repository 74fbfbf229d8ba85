// The vocabulary of what lives on the map. The values travel in messages, tables and animation data.

/** What an entity is doing; it also picks the frames. 7 to 9 and 15 to 19 name nothing. */
export enum ActionType {
  Stand = 0,
  /** A step of one cell. */
  WALK = 1,
  /** A step of two cells; also the slide of a knock-back. */
  RUN = 2,
  PREPARE = 3,
  YINCHANG = 4,
  HURTED = 5,
  DIE = 6,
  ATTACK = 10,
  /** Also the pose at the camp fire. */
  ATTACK1 = 11,
  ATTACK2 = 12,
  /** Ready for the next blow. */
  DAIJI = 13,
  ATTACK4 = 14,
  FOLLOWER_RUN = 20,
  COUNT = 21,
}

/** Clockwise from the top of the screen: the neighbours of d are (d + 7) % 8 and (d + 1) % 8. */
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
  /** As a filter it matches every kind. */
  NONE = 0,
  NPC = 100,
  PLAYER = 101,
  MONSTER = 102,
  ITEM = 103,
  PET = 104,
  COLLECT = 105,
  TRAP = 106,
  MONNPC = 110,
  FOLLOWER = 111,
  SELF = 999,
}

/** The layers of a figure; the id of a layer's model is the attribute `net_cloth` plus the value. */
export enum ModelType {
  Cloth = 0,
  Weapon = 1,
  Wing = 2,
  Effect = 3,
  Hat = 4,
  Shield = 5,
  Mount_Up = 6,
  Mount_Down = 7,
  // biome-ignore lint/suspicious/noDuplicateEnumValues: shadows lie in the effect's layer
  Shadow = 3,
  /** Loops over the layers end here: the mounts are not among them. */
  Max = 6,
}

/** What can make occupied cells block. */
export enum MAP_SWITCH {
  player_block = 0,
  monster_block = 1,
  count = 2,
}

export enum MAP_STATE {
  NORMAL = 0,
  BLOCK = 1,
  MARK = 2,
}

/** The ground of a cell; from `HINDER` on it blocks. */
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

/** What an automatic move is for. */
export enum MOVE_TYPE {
  default = 0,
  move_to_pos = 1,
  /** The cell one heads for may be blocked. */
  move_to_npc = 2,
  touch_to_pos = 3,
}

/** `mainType` of monsters that a monster has summoned. */
export const SUMMONED = 888
/** `subType` of what guilds fight for. */
export const ALTAR = 1001
export const FLAG = 99201

export class CritterConst {
  /** Where the models of each layer lie. */
  static readonly Model_Path: readonly string[] = ['cloth/', 'weapon/', 'wing/', 'effect/', 'hat/', 'shield/']
}
