// Wings (翅膀) and fabao (法宝) work alike: each is a `WornTrack`, with stars, skins and bonds.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Events } from '../../core/events'
import type { Track } from '../../cultivation/growth/Track'
import './tables'

declare module '../../core/events' {
  interface Events {
    /** The wings have gained a star. */
    CHIBANG_LV_UP: []
    /** The look of the wings was chosen, or the choice was refused. */
    CHIBANG_HUANHUA: []
    /** The player has gained a skin of the wings. */
    CHIBANG_JH: []
    /** A member of a bond of wings was unlocked or raised. */
    CHIBANG_FETTERS: []
    /** The fabao has gained a star. */
    FABAO_LV_UP: []
    /** The look of the fabao was chosen, or the choice was refused. */
    FABAO_HUANHUA: []
    /** The player has gained a skin of the fabao. */
    FABAO_JH: []
    /** A member of a bond of fabao was unlocked or raised. */
    FABAO_FETTERS: []
  }
}

/**
 * The tables, fields and events of wings or fabao. They grow by stars. Ten stars make a tier, and each tier has its own
 * look. Skins are further looks, and bonds connect three wings or three fabao.
 */
export interface WornTrack {
  readonly name: 'wing' | 'fabao'
  /** The stars, as a track like any other. */
  readonly steps: Track
  /** The table of the stars. */
  readonly ladder: 'WingCfg' | 'FabaoCfg'
  /** The table with the model of each tier. */
  readonly looks: 'WingResCfg' | 'FabaoResCfg'
  /** The table of the skins. */
  readonly skins: 'WingSkinCfg' | 'FabaoSkinCfg'
  /** The table with the members of the bonds at each level. */
  readonly bonds: 'WingFettersCfg' | 'FabaoFettersCfg'
  /** The table with the skills of the bonds. */
  readonly bondSkills: 'WingFettersSkillCfg' | 'FabaoFettersSkillCfg'
  /** The attribute of the figure with the model that everybody sees. */
  readonly shown: ATT.net_wing_res | ATT.net_fabao_res
  /** The fields of the player's record. */
  readonly at: Readonly<{
    tier: 'wingType' | 'fabaoType'
    star: 'wingStar' | 'fabaoStar'
    /** The kind of the chosen look: a `LookKind`. */
    lookKind: 'wingHuanHuaType' | 'fabaoHuanHuaType'
    /** The chosen look: the tier, or the id of the skin. */
    look: 'wingHuanHuaid' | 'fabaoHuanHuaid'
    /** The ids of the owned skins. */
    skins: 'wingSkinList' | 'fabaoSkinList'
    /** The levels of the bonds' members, by `bondKey`; -1 for members that aren't unlocked. */
    bonds: 'wingFettesList' | 'fabaoFettesList'
  }>
  /** The events after a new star, another look, a new skin, and a step of a bond's member. */
  readonly events: Readonly<Record<'step' | 'look' | 'skin' | 'bond', keyof Events>>
}

/** The key of a star's row: "tier_star". Stars are numbered across all tiers, ten for each. */
const key = (star: number): string => `${Math.max(1, Math.ceil(star / 10))}_${star}`

export const wing: WornTrack = {
  name: 'wing',
  steps: {
    system: 'so_chibang',
    table: 'WingCfg',
    ask: ProtoId.C_701,
    at: { get: self => self.wingStar },
    key,
  },
  ladder: 'WingCfg',
  looks: 'WingResCfg',
  skins: 'WingSkinCfg',
  bonds: 'WingFettersCfg',
  bondSkills: 'WingFettersSkillCfg',
  shown: ATT.net_wing_res,
  at: {
    tier: 'wingType',
    star: 'wingStar',
    lookKind: 'wingHuanHuaType',
    look: 'wingHuanHuaid',
    skins: 'wingSkinList',
    bonds: 'wingFettesList',
  },
  events: { step: 'CHIBANG_LV_UP', look: 'CHIBANG_HUANHUA', skin: 'CHIBANG_JH', bond: 'CHIBANG_FETTERS' },
}

export const fabao: WornTrack = {
  name: 'fabao',
  steps: {
    system: 'so_fabao',
    table: 'FabaoCfg',
    ask: ProtoId.C_711,
    at: { get: self => self.fabaoStar },
    key,
  },
  ladder: 'FabaoCfg',
  looks: 'FabaoResCfg',
  skins: 'FabaoSkinCfg',
  bonds: 'FabaoFettersCfg',
  bondSkills: 'FabaoFettersSkillCfg',
  shown: ATT.net_fabao_res,
  at: {
    tier: 'fabaoType',
    star: 'fabaoStar',
    lookKind: 'fabaoHuanHuaType',
    look: 'fabaoHuanHuaid',
    skins: 'fabaoSkinList',
    bonds: 'fabaoFettesList',
  },
  events: { step: 'FABAO_LV_UP', look: 'FABAO_HUANHUA', skin: 'FABAO_JH', bond: 'FABAO_FETTERS' },
}

/** The kind of the chosen look: that of a tier, or a skin. */
export enum LookKind {
  TIER = 1,
  SKIN = 2,
}
