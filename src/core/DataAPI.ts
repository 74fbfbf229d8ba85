import type { TableName } from '../config/DataConst'
import { DataManager } from '../config/DataManager'
import { format } from '../config/Lang'
import type { Row } from '../config/tables'
import { itemManager } from '../needs/itemManager'
import { GameAPI } from './GameAPI'

type Id = string | number
type Column<T extends TableName> = Extract<keyof Row<T>, string>
type Match<T extends TableName> = { [C in Column<T>]?: Id }

const rows = <T extends TableName>(table: T): readonly Row<T>[] => DataManager.getDatas(table) ?? []
const cell = (row: object, column: string): unknown => (row as Record<string, unknown>)[column]

/** A number and its decimal text are the same value. */
function matches<T extends TableName>(row: Row<T>, match: Match<T>): boolean {
  return Object.entries(match).every(([column, value]) => String(cell(row, column)) === String(value))
}
const all = <T extends TableName>(table: T, match: Match<T>): Row<T>[] =>
  rows(table).filter(row => matches(row, match))
const first = <T extends TableName>(table: T, match: Match<T>): Row<T> | undefined =>
  rows(table).find(row => matches(row, match))

/** The row's list holds that very value: a number doesn't match its text. */
const holds = (row: object, column: string, value: unknown): boolean => {
  const list = cell(row, column)
  return Array.isArray(list) && list.includes(value)
}
const withItem = <T extends TableName>(table: T, itemId: Id): Row<T> | undefined =>
  rows(table).find(row => holds(row, 'equips', itemId))

/** Rows by what they have in common, in the order in which it appears. */
function grouped<R, K>(list: readonly R[], common: (row: R) => K): Map<K, R[]> {
  const groups = new Map<K, R[]>()
  for (const row of list) {
    const group = groups.get(common(row))
    if (group) group.push(row)
    else groups.set(common(row), [row])
  }
  return groups
}

const byId = (a: { id?: unknown }, b: { id?: unknown }): number => Number(a.id) - Number(b.id)

/** The look-ups over the design tables that several features share. */
export class DataAPI {
  // ---- texts ----

  static getLang(key: Id): string {
    return String(DataManager.getData('LangCfg', key)?.value ?? '')
  }
  static getLangArgs(key: Id, ...values: unknown[]): string {
    return format(DataAPI.getLang(key), ...values)
  }

  // ---- guild ----

  static getFamilyUpLvByLv(level: Id) {
    return DataManager.getData('FamilyUpLvCfg', level)
  }
  static getGuildPurviewDataByLv(position: Id) {
    return DataManager.getData('FamilyPositionCfg', position)
  }
  static getGameFamilydonations() {
    return rows('FamilyJuanxianCfg')
  }
  static getAllHangHuiActive() {
    return rows('FamilyActiveCfg')
  }
  static getFamilySkillByIdAndLv(id: Id, lv: Id) {
    return all('FamilySkillCfg', { id, lv }).at(-1)
  }
  static getFamilySkillMaxLv(id: Id): number {
    return Math.max(0, ...all('FamilySkillCfg', { id }).map(row => Number(row.lv)))
  }
  /** One row a skill. */
  static getFamilyAllSkill() {
    return all('FamilySkillCfg', { lv: 0 }).sort(byId)
  }

  // ---- maps, monsters, people ----

  static getUserData() {
    return DataManager.getData('BuffCfg', 1)
  }
  static getMonsterData(id: Id) {
    return DataManager.getData('MonsterCfg', id) ?? DataManager.getData('CollectCfg', id)
  }
  static getNpcFunParByNpcId(npcid: Id) {
    return first('NpcFunParCfg', { npcid })
  }
  static getNpcsByMapId(mapId: Id) {
    return all('NpcCfg', { mapId })
  }
  static getMiniMapCfgByMapId(mapId: Id): boolean {
    return !!first('MapMiniCfg', { mapId, bossNameGray: 1 })
  }
  static getTianguanDataByMapId(mapId: Id) {
    return first('TianGuanCfg', { mapId })
  }
  /** One of the altars of the area. */
  static getJitanCfgByAreaId(areaid: Id) {
    const altars = all('JitanCfg', { areaid })
    return altars[Math.floor(Math.random() * altars.length)]
  }

  // ---- suits and looks ----

  static getEquipSuitDataByItemIds(itemId: Id, weiDu: Id) {
    return all('EquipSuitCfg', { weiDu }).filter(row => holds(row, 'equips', itemId))
  }
  static getEquipBaseSuitDataByItemIds(itemId: Id) {
    return rows('EquipSuit2Cfg').filter(row => holds(row, 'equips', itemId))
  }
  static readonly getVereDiSuitDataByItemIds = DataAPI.getEquipBaseSuitDataByItemIds
  static getOldSuitCfgByItemId(itemId: Id) {
    return withItem('OldShenBingSuitCfg', itemId)
  }
  static getOldMBSuitCfgByItemId(itemId: Id) {
    return withItem('OldMoBingSuitCfg', itemId)
  }
  static getShengShouCfgByItemId(itemId: Id) {
    return withItem('ShengShouSuitCfg', itemId)
  }
  static getWuShengCfgByItemId(itemId: Id) {
    return withItem('WuShengSultCfg', itemId)
  }
  /** The suits of a kind by their equipment level; levels without a suit are empty. */
  static getGameBaguaEquipSuit(suitType: Id) {
    const suits: Row<'EquipSuitCfg'>[] = []
    for (const row of all('EquipSuitCfg', { weiDu: 5, suitType })) suits[Number(row.equipLevel)] = row
    return suits
  }
  /** The spirit-treasure suit of the item's slot at the lowest level worn, once all its slots are filled. */
  static getLingBaoSuitDataByItemIds(item: { putSpace?: Id }) {
    const slot = String(item.putSpace)
    const suits = rows('EquipBaseSuitCfg').filter(row => holds(row, 'buwei', slot))
    const levels = ((suits[0]?.buwei ?? []) as string[]).map(place => itemManager.lingBaoLv(place))
    if (!levels.every(level => level !== undefined)) return undefined
    return suits.find(row => Number(row.equipLevel) === Math.min(...levels))
  }
  static getFashionDataByItemId(itemid: Id) {
    return first('FashionCfg', { itemid })
  }
  /** `part` is 1 for a weapon, 2 for clothes, 3 for a title. Of several suits those count that the player has starred up to. */
  static getFashionSuit(itemId: Id, part: number) {
    const suits = all('FashionSuitCfg', { [['', 'weapon', 'cloth', 'title'][part] ?? '']: itemId })
    if (suits.length < 2) return suits
    const self = GameAPI.selfData
    return suits.filter(row => {
      const stars = [
        self?.fashionMap[row.cloth]?.fashion_star ?? 0,
        self?.fashionMap[row.weapon]?.fashion_star ?? 0,
        self?.titleList[row.title]?.star ?? 0,
      ]
      return Number(row.level) === Math.min(...stars)
    })
  }
  static readonly #transformIds = new Set<unknown>()
  /** The model is one of those that players can change into. Asked for every figure, so it is remembered. */
  static checkIsTransform(res: unknown): boolean {
    const known = DataAPI.#transformIds
    if (!known.size) for (const row of rows('FashionTransfromCfg')) known.add(row.res)
    return known.has(res)
  }
  static getZujiByLevel(level: Id) {
    return first('ZujiCfg', { level })
  }
  static getZujiResId(level: Id): number {
    return DataAPI.getZujiByLevel(level)?.res ?? 0
  }
  static getGuangHuanLevel(level: Id) {
    return first('GuangHuanCfg', { level })
  }

  // ---- forging ----

  static getCuilianDatasByPlace(type: Id) {
    return all('EquipCuiLianSkillCfg', { type })
  }
  static getCuiLianCfg(weiDu: Id, part: Id, id: Id) {
    return first('EquipCuiLianCfg', { weiDu, part, id })
  }
  static getFumoCfg(weiDu: Id, part: Id, id: Id) {
    return first('EquipLianHunCfg', { weiDu, part, id: Number(id) })
  }
  static readonly getSMFumoCfg = DataAPI.getFumoCfg
  static getGemOpenData(weiDu: Id, place: Id) {
    return first('EquipGemOpenCfg', { weiDu, place })
  }
  static getGemDataByLv(weiDu: Id, gemType: Id, gemLv: Id) {
    return first('EquipGemCfg', { weiDu, gemType, gemLv })
  }
  static getGemData(gemId: Id) {
    return first('EquipGemCfg', { gemId })
  }
  /** How often the dice of the gem tower roll for nothing. */
  static getBaoShiTaMaxFree(): number {
    return Math.max(0, ...all('BaoShiTaCfg', { money1: 0 }).map(row => Number(row.count)))
  }
  /** How far the kills have brought a growing piece of equipment towards its next gift. */
  static getEquipGrowStr(weiDu: Id, part: Id, kills: number): string {
    let total = 0
    for (const row of all('EquipGrowCfg', { weiDu, part })) {
      const count = Number(row.count)
      total += count
      if (kills <= total) return `当前进度：击杀${row.desc}<br/>进度：${count - (total - kills)}/${count}`
    }
    return '当前进度：'
  }

  // ---- constellations, destiny, divine power ----

  static getXingXiuTypes() {
    return grouped(rows('XingXiuOpenCfg'), row => row.type)
  }
  static getXingXiuSultCfgById(itemId: Id) {
    return withItem('XingXiuSuitCfg', itemId)
  }
  static getXingXiuConst(name: string) {
    return DataManager.getData('XingXiuConstCfg', name)?.value
  }
  static getXingXiuSuitByType(type: Id) {
    return all('XingXiuSuitCfg', { type }).map(row => row.lv)
  }
  /** The places of the constellation to which the row belongs. */
  static getXingXiuPlaces(rowId: Id) {
    const row = DataManager.getData('XingXiuOpenCfg', rowId)
    return row ? all('XingXiuOpenCfg', { type: row.type }).map(({ place }) => place) : []
  }
  static getXingXiuOpenByType(type: Id): number {
    return first('XingXiuOpenCfg', { type })?.lasttype ?? -1
  }
  /** One row, or without a position the rows of every position. */
  static getYiJinFaSuiData(pos: Id, lv: Id): Row<'NiTianGaiMingCfg'> | undefined
  static getYiJinFaSuiData(): Row<'NiTianGaiMingCfg'>[][]
  static getYiJinFaSuiData(pos?: Id, lv: Id = '') {
    if (pos) return first('NiTianGaiMingCfg', { pos, lv })
    const positions: Row<'NiTianGaiMingCfg'>[][] = []
    for (const [position, group] of grouped(rows('NiTianGaiMingCfg'), row => Number(row.pos)))
      positions[position - 1] = group
    return positions
  }

  /** Each kind of divine-power equipment has ten slots, 0 to 9. */
  static getShenQuanCfgPos(type: number, slot: number): number {
    return 10 * (type - 1) + slot
  }
  static getShenQuanLevelByCfgPos(pos: Id): number {
    return (
      GameAPI.selfData?.shenQuanData.findLast((entry: { pos: number }) => entry.pos === Number(pos))?.level ??
      0
    )
  }
  static getShenQuanDataByPos(pos: Id, atLeast1 = false) {
    const level = DataAPI.getShenQuanLevelByCfgPos(pos) || (atLeast1 ? 1 : 0)
    return first('ShenQuanLevelCfg', { level, place: pos })
  }
  static #shenQuanLevels(type: number): number[] {
    return Array.from({ length: 10 }, (_, slot) =>
      Number(DataAPI.getShenQuanDataByPos(DataAPI.getShenQuanCfgPos(type, slot))?.level ?? 0),
    )
  }
  static #shenQuanSuit(type: number, level: number, pieces: 5 | 10) {
    return DataManager.getData('ShenQuanSuitCfg', `${type}_${level || 1}_${pieces}`)
  }
  /** How many slots are raised, the ten-piece suit at the lowest level, and that level: 0 while it isn't active. */
  static getShenQuanSuitDataByType(
    type: number,
  ): [count: number, suit: Row<'ShenQuanSuitCfg'> | undefined, level: number] {
    const levels = DataAPI.#shenQuanLevels(type)
    const lowest = Math.min(100, ...levels)
    return [levels.filter(level => level > 0).length, DataAPI.#shenQuanSuit(type, lowest, 10), lowest]
  }
  /** The five-piece suit at the level that five slots have reached, and that level: 0 while it isn't active. */
  static getShenQuanTypeSuit5Level(type: number): [suit: Row<'ShenQuanSuitCfg'> | undefined, level: number] {
    const fifth = Math.min(100, DataAPI.#shenQuanLevels(type).sort((a, b) => b - a)[4] ?? 0)
    return [DataAPI.#shenQuanSuit(type, fifth, 5), fifth]
  }
  static getXianQiCfgByType(type: Id, next = false, atLeast1 = false) {
    const own =
      GameAPI.selfData?.xianQiData.findLast((entry: { type: number }) => entry.type === Number(type))
        ?.level ?? 0
    const star = (own || (atLeast1 ? 1 : 0)) + (next ? 1 : 0)
    return first('XianQiLevelCfg', { star, type })
  }

  // ---- activities, shop, help ----

  static getActivitysByShow() {
    return rows('ActiveCfg').filter(row => Number(row.isHide ?? 0) === 0)
  }
  static getQuickDatas() {
    const level = Number(GameAPI.selfData?.level ?? 0)
    const open = rows('QuickLinkCfg').filter(row => Number(row.openlv) <= level)
    const links = grouped(open, row => row.type)
    return [[...links.keys()], links] as const
  }
  static getGameHelpCfgByItemId(showId: Id) {
    return first('HelpCfg', { showId })
  }
  static getVipData(lv: Id, type: Id = 1) {
    return first('VipCfg', { lv, type })
  }
  static getDoubleCardDatas() {
    return grouped(rows('ChaoZhiShuangKaCfg'), row => row.type)
  }
  /** Kind 1 is a single day's recharge, 2 the sum of several days. */
  static getMrczCfgById(kind: number, id: Id) {
    if (kind === 1) return DataManager.getData('DayChargeCfg', id)
    return kind === 2 ? DataManager.getData('LeiTianChargeCfg', id) : undefined
  }
  static getHBRecycleByType(type: Id, openDay: number) {
    return all('HBRecycleCfg', { type }).filter(
      row => row.openDay === undefined || Number(row.openDay) >= openDay,
    )
  }
  /** Some offers show to game masters only. */
  static getRechargeDatas(goodsTypes: readonly unknown[], filtered = true, gm = 0) {
    const shown = (showType: number) => showType === 1 || (showType === 2 && (gm === 1 || gm === 3))
    return all('RechargeCfg', { phoneType: 2 })
      .filter(row => goodsTypes.includes(row.goodsType) && (!filtered || shown(Number(row.showType))))
      .sort(byId)
  }
}
