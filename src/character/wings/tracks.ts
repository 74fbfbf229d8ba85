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

/** Wings and fabao are of one shape: a ladder of tiers and stars, skins, bonds, and a look that is worn. */
export interface Track {
  readonly name: 'wing' | 'fabao'
  /** How its stars follow each other. */
  readonly steps: Steps
  readonly ladder: 'WingCfg' | 'FabaoCfg'
  readonly looks: 'WingResCfg' | 'FabaoResCfg'
  readonly skins: 'WingSkinCfg' | 'FabaoSkinCfg'
  readonly bonds: 'WingFettersCfg' | 'FabaoFettersCfg'
  readonly bondSkills: 'WingFettersSkillCfg' | 'FabaoFettersSkillCfg'
  /** What the player's figure shows of it. */
  readonly shown: ATT.net_wing_res | ATT.net_fabao_res
  /** Where the player's record has it. */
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

/** Ten stars a tier; they run on over the tiers. */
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

/** What is worn: a tier of the ladder, or a skin. */
export enum LookKind {
  TIER = 1,
  SKIN = 2,
}
