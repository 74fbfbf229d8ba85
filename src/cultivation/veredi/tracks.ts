import type { VereDiDataInfo } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import type { SelfData } from '../../world/player/SelfData'
import type { Track } from '../growth/Track'
import './tables'

/** A level that stands in the record of gods and demons. */
const recorded = (field: keyof VereDiDataInfo) => ({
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
  at: recorded('vereDiLevel'),
}

export const ascension: Track<'FeiShengCfg'> = {
  system: 'so_feisheng',
  table: 'FeiShengCfg',
  ask: ProtoId.C_922,
  at: recorded('vereDiFlyUpLevel'),
}

/** Each is bought by itself, and better than the one before. */
export const hiddenWeapon: Track<'AnQiCfg'> = {
  system: 'so_anqi',
  table: 'AnQiCfg',
  ask: ProtoId.C_923,
  at: recorded('hiddenWeaponId'),
  paysAhead: true,
}

export const divineSoul: Track<'ShenHunCfg'> = {
  system: 'so_shenhun',
  table: 'ShenHunCfg',
  ask: ProtoId.C_925,
  at: recorded('shenHunStar'),
}
/** The land from which the next star can be reached: each has room for ten. */
export const landFor = (stars: number): number => Math.floor(stars / 10) + 1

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
