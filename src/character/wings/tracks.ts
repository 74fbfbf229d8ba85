// Wings (翅膀) and fabao (法宝) work alike: each is a `Track`.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Events } from '../../core/events'
import type { Track as Steps } from '../../cultivation/growth/Track'
import './tables'

declare module '../../core/events' {
  interface Events {
    CHIBANG_LV_UP: []
    CHIBANG_HUANHUA: []
    CHIBANG_JH: []
    CHIBANG_FETTERS: []
    FABAO_LV_UP: []
    FABAO_HUANHUA: []
    FABAO_JH: []
    FABAO_FETTERS: []
  }
}

/** The tables, fields and events of wings or fabao: tiers and stars, skins, bonds, and the chosen look. */
export interface Track {
  readonly name: 'wing' | 'fabao'
  /** The stars, as a track of cultivation. */
  readonly steps: Steps
  readonly ladder: 'WingCfg' | 'FabaoCfg'
  readonly looks: 'WingResCfg' | 'FabaoResCfg'
  readonly skins: 'WingSkinCfg' | 'FabaoSkinCfg'
  readonly bonds: 'WingFettersCfg' | 'FabaoFettersCfg'
  readonly bondSkills: 'WingFettersSkillCfg' | 'FabaoFettersSkillCfg'
  /** The attribute of the figure with the visible model. */
  readonly shown: ATT.net_wing_res | ATT.net_fabao_res
  /** The fields of the player's record. */
  readonly at: Readonly<{
    tier: 'wingType' | 'fabaoType'
    star: 'wingStar' | 'fabaoStar'
    lookKind: 'wingHuanHuaType' | 'fabaoHuanHuaType'
    look: 'wingHuanHuaid' | 'fabaoHuanHuaid'
    skins: 'wingSkinList' | 'fabaoSkinList'
    bonds: 'wingFettesList' | 'fabaoFettesList'
  }>
  readonly events: Readonly<Record<'step' | 'look' | 'skin' | 'bond', keyof Events>>
}

/** The key of a star's row: "tier_star". Stars are numbered across all tiers, ten for each. */
const key = (star: number): string => `${Math.max(1, Math.ceil(star / 10))}_${star}`

export const wing: Track = {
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

export const fabao: Track = {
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
