// The tracks of gods and demons (神魔).
import type { VereDiDataInfo } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import type { SelfData } from '../../world/player/SelfData'
import type { Track } from '../growth/Track'
import './tables'

/** A level that the client keeps in a field of `verediInfo`. */
const inVerediInfo = (field: keyof VereDiDataInfo) => ({
  get: ({ verediInfo }: SelfData) => verediInfo?.[field],
  set(self: SelfData, level: number) {
    const none = { vereDiLevel: 0, vereDiFlyUpLevel: 0, shenHunStar: 0, status: 0, hiddenWeaponId: 0 }
    self.verediInfo = { ...none, ...self.verediInfo, [field]: level }
  },
})

/** The lands of gods and demons, one after the other. */
export const land: Track<'VereDiCfg'> = {
  system: 'so_veredi1',
  table: 'VereDiCfg',
  ask: ProtoId.C_921,
  at: inVerediInfo('vereDiLevel'),
}

/** Ascension (飞升). */
export const ascension: Track<'FeiShengCfg'> = {
  system: 'so_feisheng',
  table: 'FeiShengCfg',
  ask: ProtoId.C_922,
  at: inVerediInfo('vereDiFlyUpLevel'),
}

/** The hidden weapons (暗器), bought one after the other. Each replaces the one before. */
export const hiddenWeapon: Track<'AnQiCfg'> = {
  system: 'so_anqi',
  table: 'AnQiCfg',
  ask: ProtoId.C_923,
  at: inVerediInfo('hiddenWeaponId'),
  paysAhead: true,
}

/** The divine soul (神魂). */
export const divineSoul: Track<'ShenHunCfg'> = {
  system: 'so_shenhun',
  table: 'ShenHunCfg',
  ask: ProtoId.C_925,
  at: inVerediInfo('shenHunStar'),
}
/** The land that the player needs for the next star. Each land allows ten more stars. */
export const landFor = (stars: number): number => Math.floor(stars / 10) + 1

/** Divine power (神力). */
export const divinePower: Track<'ShenLiCfg'> = {
  system: 'so_shenlipage',
  table: 'ShenLiCfg',
  ask: ProtoId.C_353,
  at: {
    get: self => self.shenLiLv,
    set(self, level) {
      self.shenLiLv = level
    },
  },
}
