// The activities with a map of their own that opens at certain hours. Everybody who comes can win something.
import type { CellPair } from '../../src/world/tables'
import { systems } from '../systems'
import { type Picture, type Places, places } from './places'

/** The level at which the hall of activities opens, for activities that don't need a higher one. */
const opens = systems.so_huodongdating.opens

interface EventMap {
  /** The id of its row in `ActiveCfg`. */
  id: string
  map: string
  name: string
  picture: Picture
  /** The level from which players can come. */
  opens: number
  hours: string[]
  /** The panel that shows its progress. Without one, the list of tasks stays. */
  track?: string
  /** The cell where players arrive, if it isn't the usual one of the picture. */
  enter?: CellPair
}

/** The springs (洞天福地): all players there earn coins, and those who hold a spring several times as much. */
export const springs: EventMap = {
  id: 'hd_dongtian',
  map: 'm1941',
  name: '洞天福地',
  picture: 'snow',
  opens,
  hours: ['12:00-12:30', '22:30-23:00'],
  track: 'DongTianFuDiTrackUI',
}

/** The golden tree (黄金神树): thieves have plundered it, and after them comes their king. */
export const goldenTree: EventMap & {
  /** The ids of the monsters. */
  thief: string
  king: string
  /** Number of thieves. */
  thieves: number
} = {
  id: 'hd0010',
  map: 'm1951',
  name: '黄金神树',
  picture: 'meadow',
  opens,
  hours: ['18:00-18:30', '21:45-22:05'],
  track: 'HuangjinshuTrack',
  thief: '195101',
  king: '195201',
  thieves: 24,
}

/** The treasure hunt (荒野寻宝): chests in the desert belong to the first player who opens them. */
export const treasureHunt: EventMap & {
  /** The id of the chests. */
  chest: string
} = {
  id: 'hd_xunbao',
  map: 'm1961',
  name: '荒野寻宝',
  picture: 'desert',
  opens,
  hours: ['14:00-14:30', '19:00-19:30'],
  track: 'XunbaoTrack',
  chest: '996101',
}

/** The guild trial (行会试炼): the members of a guild fight three champions and a last boss together. */
export const guildTrial: EventMap = {
  id: 'hd_familytrial',
  map: 'm1881',
  name: '行会试炼',
  picture: 'tomb',
  opens: 40,
  hours: ['17:20-17:50', '21:00-21:30'],
  track: 'FamilyTrialTrack',
}

/**
 * The world boss (世界首领) for the whole server. Who does the most damage wins most. `cheering.ts` and `autoSkills.ts` of
 * the client know its map by the same id.
 */
export const worldBoss: EventMap = {
  id: 'hd_worldboss',
  map: 'm80701',
  name: '世界首领',
  picture: 'desert',
  opens: 35,
  hours: ['15:00-15:20', '21:30-21:45'],
  track: 'WorldBossTrack',
  // near the boss, who stands far from the usual cell
  enter: [72, 83],
}

/** The patrons (财神首领): two bosses who appear once the players of the server have recharged often enough. */
export const patrons: EventMap = {
  id: 'chongzhiboss',
  map: 'm1871',
  name: '财神首领',
  picture: 'palace',
  opens: 35,
  hours: ['11:00-12:00', '18:00-19:00'],
  track: 'ChongZhiBossTrack',
}

/** The New Year's beasts (年兽), who appear in the evenings of the festival. */
export const nian: EventMap = {
  id: 'hd_nianshou',
  map: 'm2991',
  name: '年兽来袭',
  picture: 'snow',
  // with the festival's window
  opens: systems.so_longxingdayun.opens,
  hours: ['20:00-21:00'],
}

export const events: readonly EventMap[] = [
  springs,
  goldenTree,
  treasureHunt,
  guildTrial,
  worldBoss,
  patrons,
  nian,
]
/** The cells on the map of an activity. */
export const placesOf = ({ picture }: EventMap): Places => places[picture]

/** The activity during which the uncertain drops of bosses are one and a half times as likely (神装首领). */
export const bossFeast = 'kf_shenzhuang'
/** The same activity after a merge. */
export const mergedBossFeast = 'hf_bosskh'
