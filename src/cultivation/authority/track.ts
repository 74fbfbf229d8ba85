import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../growth/Track'
import './tables'

/** Each realm has 10 regalia, one for each place. Places are numbered from 0 across all realms. */
export const PLACES = 10
/** The realm of a place. Realms are numbered from 1. */
const realmOf = (place: number): number => Math.floor(place / PLACES) + 1

/** Divine authority (神权): each regalia is a branch with its own level. */
export const authority: Track<'ShenQuanLevelCfg'> = {
  system: 'so_shenquan',
  table: 'ShenQuanLevelCfg',
  ask: ProtoId.C_321,
  at: {
    get: (self, place) => self.shenQuanData.find(({ pos }) => pos === Number(place))?.level,
    set(self, level, place) {
      const others = self.shenQuanData.filter(({ pos }) => pos !== Number(place))
      self.shenQuanData = [...others, { pos: Number(place), level }]
    },
  },
  key: (level, place) => `${realmOf(Number(place))}_${place}_${level}`,
  reads: ({ type }, tables) => ({ day: tables('ShenQuanListCfg', `${type}`)?.days ?? 0 }),
}
