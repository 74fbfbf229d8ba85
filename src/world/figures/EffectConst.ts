/** The ids of effects that code plays by name. */
export default class EffectConst {
  /** The ring at the feet of a selected friend. */
  static readonly SELECTED_FRIEND = 1
  /** The ring at the feet of a selected enemy. */
  static readonly SELECTED_ENEMY = 2
  /** The endless effect in the window of the constellations. */
  static readonly SHENG_XIAO = 16
  /** The light of a revival. */
  static readonly RELIVE = 17
  /** The light of a new level. */
  static readonly LEVEL_UP = 20
  /** A gate to another map. */
  static readonly OPEN_DOOR = 51
  static readonly CREATE_ROLE_SELECT = 64
  static readonly CREATE_ROLE_SELECT_FOOT = 65
  /** The lightning that strikes figures in contests. */
  static readonly BATTLE_TIAN_FA = 203
  /** Not played anywhere. */
  static readonly XIONG_SHOU = 320
  /** The whirlwind around a figure, whose body it replaces. */
  static readonly XUAN_FENGZHAN = 45010
  static readonly TASK_FINISH = 500027
  static readonly Auto_Fight_Effect = 500030
  static readonly Auto_Move_Effect = 500031
}

/** The place of a skill's effect: the first field of its row. */
export enum EFFECT_TYPE {
  /** On a figure: the one that uses the skill, or the player's target. */
  Critter_Owner = 1,
  /** On the target cell. */
  Map_Pos = 2,
  /** In a line from the target cell, in the direction that the figure faces. */
  Map_Line = 3,
  /** Flying from the figure to the target cell. */
  Fly_Pos = 4,
  /** No effect, but the whole map shakes. */
  Shake = 7,
  /** `Map_Line` in each of the eight directions. */
  Map_8_Line = 8,
}
