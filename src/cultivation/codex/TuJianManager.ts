import type { CodexCard, Level, TuJianRefineInfo, TuJianRefinePanelResponse } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { MagicManager } from '../../core/MagicManager'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { TYPE_TUJIAN } from '../../items/things/ItemConst'
import { getRealItems } from '../../items/things/queries'
import { getCfgById } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import { canStep, stageOfPlayer } from '../growth/growing'
import { type CardRecord, cards } from './cards'
import type { CardRow, CardStepRow, CardSuitRow } from './tables'
import { cardLevels, cardStrengths, levelKey } from './tracks'

/** How many times a card can be strengthened. */
export const MOST_STRENGTH = 10

/** The player's cards and souls in the codex (图鉴), and the tables about them. */
export class TuJianManager {
  /** Another name of `cards`. */
  static readonly _datas = cards
  /** The souls that are being refined, as the server last sent them. */
  static lianhua_data: TuJianRefinePanelResponse | null = null
  /** When `lianhua_data` was received, by the client's clock. The remaining times in it count from then. */
  static #asOf = 0

  // ---- data from the server ----

  /** Replaces the player's cards. */
  static setTuJianData(list: readonly CodexCard[]): void {
    cards.clear()
    for (const { id, lv, strength: slv } of list) cards.set(id, { id, lv, slv })
  }
  /** Sets the level of a card, which may be new. */
  static setTuJianLv({ id, lv }: Level): void {
    cards.set(id, { slv: 0, ...cards.get(id), id, lv })
  }
  /** Sets how many times a card is strengthened. */
  static setTuJianSLv({ id, lv: slv }: Level): void {
    const card = cards.get(id)
    if (card) card.slv = slv
  }
  static getTuJianDataById(id: string): CardRecord | undefined {
    return cards.get(id)
  }

  static setTuLianHuaData(info: TuJianRefinePanelResponse): void {
    TuJianManager.lianhua_data = info
    TuJianManager.#asOf = ServerTimeUtils.clientTime
  }
  static getTuLianHuaData(): TuJianRefinePanelResponse | null {
    return TuJianManager.lianhua_data
  }
  /** The remaining time until a soul is refined, in ms. */
  static timeLeft({ surplusTime }: TuJianRefineInfo): number {
    return Math.max(0, surplusTime - (ServerTimeUtils.clientTime - TuJianManager.#asOf))
  }
  /** How many souls can still be taken out today. */
  static get refiningsLeft(): number {
    const { buycount = 0, count = 0 } = TuJianManager.lianhua_data ?? {}
    return Number(TuJianManager.getTuJianConst('freeCount')) + buycount - count
  }

  // ---- rows ----

  static getTuJianConst(name: string): string | number {
    return DataManager.getData('TuJianConstCfg', name)?.value ?? 0
  }
  static getTujianUpgradeCfg(key: string): CardStepRow | undefined {
    return DataManager.getData('TuJianUpgradeCfg', key)
  }
  /** The row of a card at a level, by default the current one. */
  static levelRow(id: string, lv = cards.get(id)?.lv ?? 0): CardStepRow | undefined {
    return TuJianManager.getTujianUpgradeCfg(levelKey(id, lv))
  }
  /** The row of a card that was strengthened so many times, by default its current one. */
  static strengthRow(id: string, slv = cards.get(id)?.slv ?? 0): CardStepRow | undefined {
    return DataManager.getData('TuJianQiangHuaCfg', levelKey(id, slv))
  }
  /** The highest level of a card. */
  static getTuJianIsMaxLv(id: string): number {
    return Math.max(0, ...rows('TuJianUpgradeCfg').flatMap(row => (row.id === id ? row.lv : [])))
  }
  /** The two bonuses for a complete grade, the second of which replaces the first. */
  static getTuJianSuitByRank(rank: number): CardSuitRow[] {
    return rows('TuJianSuitCfg').filter(row => row.rank === rank)
  }

  /** The visible cards, grouped by grade. Later grades appear with the player's level and the age of the server. */
  static fifltShowData(): CardRow[][] {
    const [day, level] = [ServerTimeUtils.getOpenServerDay(), GameAPI.me.level]
    const grades = new Map<number, CardRow[]>()
    for (const card of rows('TuJianCfg')) {
      const [fromDay = 0, fromLevel = 0] = card.conditions ?? []
      if (day >= fromDay && level >= fromLevel)
        grades.set(card.rank, [...(grades.get(card.rank) ?? []), card])
    }
    return [...grades].sort(([a], [b]) => a - b).map(([, group]) => group)
  }

  // ---- the bag ----

  /** The cards in the bag: all of them, or only those that can be converted into others. */
  static getBagTuJian(convertibleOnly = false): Item[] {
    // cards have the number of their id as `typeTwo`
    const order = ({ id }: Item) => getCfgById(id)?.typeTwo ?? 0
    return getRealItems()
      .filter(({ id }) => getCfgById(id)?.typeMain === TYPE_TUJIAN)
      .filter(({ id }) => !convertibleOnly || DataManager.getData('TuJianZhuanHuanCfg', id))
      .sort((a, b) => order(a) - order(b))
  }
  /** How much essence a stack of cards gives when it is taken apart. */
  static getTuJianDecomposeByID({ id, count }: Pick<Item, 'id' | 'count'>): number {
    return (DataManager.getData('TuJianFenJieCfg', id)?.count ?? 0) * count
  }
}

// ---- checks for red dots ----

/** Whether the player can unlock the card or raise its level. */
export const checkTuJianJiHuoByCfg = ({ id }: CardRow): boolean => canStep(cardLevels, id)
/** Whether the player can strengthen the card. */
export const checkTuJianQiangHuaByCfg = ({ id }: CardRow): boolean =>
  cards.has(id) && canStep(cardStrengths, id)
/** Whether the player can unlock or raise a card of the grade. */
export const checkTuJianJiHuoQuality = (group: readonly CardRow[]): boolean =>
  group.some(checkTuJianJiHuoByCfg)
/** Whether the player can strengthen a card of the grade. */
export const checkTuJianQiangHuaQuality = (group: readonly CardRow[]): boolean =>
  group.some(checkTuJianQiangHuaByCfg)
/** The player still needs copies of the card, because it isn't at its highest level. */
export const needsCopies = ({ id }: { id: string }): boolean =>
  stageOfPlayer(cardLevels, id).cost !== undefined
/** The soul is refined and can be taken out. */
export const checkTuJianTiQu = (soul: TuJianRefineInfo): boolean => TuJianManager.timeLeft(soul) <= 0

// ---- sums of attributes ----

/** The value of an attribute: a number, or a range. */
type Value = number | number[]

/** Adds two values of the same attribute. Of ranges, the lower and the upper ends are added. */
function add(sum: Value, value: Value): Value {
  if (!Array.isArray(value)) return Number(sum) + value
  return value.map((end, i) => end + (Array.isArray(sum) ? (sum[i] ?? 0) : sum))
}

/**
 * The attributes that the player's cards of a grade give together. While he has none of them, the sum of what all of
 * them would give at first.
 */
export function totalsOf(
  group: readonly CardRow[],
  rowOf: (id: string) => CardStepRow | undefined,
): [ids: string[], values: Value[]] {
  const owned = group.filter(({ id }) => cards.has(id))
  const sums = new Map<string, Value>()
  for (const { id } of owned.length ? owned : group) {
    const { magics = [], magicsPars = [] } = rowOf(id) ?? {}
    for (const [i, magic] of magics.entries()) {
      const value = MagicManager.parseAttValue(magicsPars[i], GameAPI.me.job) as Value
      const sum = sums.get(magic)
      sums.set(magic, sum === undefined ? value : add(sum, value))
    }
  }
  return [[...sums.keys()], [...sums.values()]]
}
