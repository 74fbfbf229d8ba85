/** The maps of the arenas. */
export enum BattleMapType {
  Battle_1v1 = 'm26011',
  Battle_10v10 = 'm27011',
  Battle_50 = 'm25011',
}

/** The states of daily chests, and of the prizes for tiers. */
export enum PrizeState {
  NOT_REACHED = 0,
  READY = 1,
  TAKEN = 2,
}

/** The states of the button by which a player signs up for an arena's battle, and enters it (`btnStatus`). */
export enum ArenaButton {
  CLOSED = 0,
  /** The player can sign up for the great battle, or return to his battle of ten against ten. */
  JOIN = 1,
  SIGNED = 2,
  ENTER = 3,
}

/** The arenas for which a player signs up, and the battles that he enters, as requests number them. */
export enum BATTLE_TYPE {
  ONE_V_ONE = 1,
  TEN_V_TEN = 2,
  /** the great battle (巅峰之战): after an audition, fifty players fight in its final */
  FIFTY = 3,
  INTO_TEN_V_TEN = 4,
  INTO_FIFTY = 5,
  Battle_3V3 = 6,
}
