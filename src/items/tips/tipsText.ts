// What the tips of items tell.
import { VOCATION_STR } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { DateUtils } from '../../core/DateUtils'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MagicManager } from '../../core/MagicManager'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import type { EquipRow } from '../tables'
import { bare, getValyeByJob, type Id, itemRow } from '../things/rows'
import { checkSpecialPutOnCdt, isBound } from '../things/rules'
import { type ShownItem, stock } from '../things/stock'

const { DEFAULT_MAIN, GETWAY, GREEN, RED } = COLOR_CONST
const END = '<br/>'
const EVERYBODY = 3

/** Bound or not, and what else can become of it. */
export function stateText(item: ShownItem, color: string): string {
  const id = bare(item.id)
  const marks = isBound(item)
    ? [HtmlUtils.setColor(Lang.txt_tips_bing_1, '#ff0202')]
    : [Lang.txt_tips_bing_2, Lang.txt_tips_paimai].map(text => HtmlUtils.setColor(text, color))
  if (UserConfigManager.checkNeedRecyle(id, false)[0])
    marks.push(HtmlUtils.setColor(Lang.txt_tips_recycle, color))
  if (DataManager.getData('DecomposeCfg', id)) marks.push(HtmlUtils.setColor(Lang.txt_tips_decompose, color))
  return marks.join('★')
}

// ---- items ----

/** They store experience. */
const STORES = ['302701', '302711']

export function itemText(item: ShownItem): string {
  const row = itemRow(item.id)
  if (!row) return ''
  const lines: [text: string | undefined, color: string][] = [
    [usesText(item.id), '#64ea1a'],
    [storedText(item), DEFAULT_MAIN],
    [row.desc, '#fff4e4'],
    [row.desc2, '#fff4e4'],
    [row.getWay, '#00b0ff'],
  ]
  const told = lines.flatMap(([text, color]) => (text ? HtmlUtils.setColor(text, color) + END : []))
  return told.join('') + stateText(item, '#fff100')
}

function usesText(id: Id): string | undefined {
  const { typeTwo = 0, typeTwoTimes = 0, foreverTimes = 0 } = itemRow(id) ?? {}
  if (typeTwoTimes > 0)
    return format(Lang.txt_tips_usenum, stock.itemTypeUseCount[typeTwo] ?? 0, typeTwoTimes)
  if (foreverTimes > 0)
    return format(Lang.txt_tips_usenum1, stock.itemUseCountMap[bare(id)] ?? 0, foreverTimes)
  return undefined
}

function storedText({ id, realId, currentExp = 0 }: ShownItem): string | undefined {
  if (!realId || !STORES.includes(String(id))) return undefined
  const { needExp = 0 } = itemRow(id) ?? {}
  return format(Lang.com_tips4, currentExp >= needExp ? GREEN : RED, currentExp, needExp)
}

// ---- equipment ----

/** What it takes to wear it, in red while the player hasn't got there. */
export function requirement(row: EquipRow): { label: string; value: string; color: string } {
  const { level = 0, zsLevel = 0 } = GameAPI.selfData ?? {}
  const { checkXiTong, needLv = 0, needZSLv = 0, needFSLv = 0 } = row
  const line = (label: string, value: string, isMet: boolean) => ({
    label,
    value,
    color: isMet ? DEFAULT_MAIN : RED,
  })
  if (checkXiTong?.length) {
    const [value, color] = checkSpecialPutOnCdt(checkXiTong)
    return { label: '穿戴：', value, color }
  }
  if (needZSLv > 0) return line('转生：', `${needZSLv}转`, needZSLv <= zsLevel)
  if (needFSLv > 0) return line('飞升：', `${needFSLv}级`, needFSLv <= GameAPI.feishengLv)
  return line('等级：', needLv ? `${needLv}级` : '无级别', needLv <= level)
}

export function jobText({ needJob = EVERYBODY }: EquipRow): { value: string; color: string } {
  const isMet = needJob === EVERYBODY || needJob === GameAPI.selfData?.job
  return { value: VOCATION_STR[needJob] ?? '通用', color: isMet ? DEFAULT_MAIN : RED }
}

/** The attack that stands for that of each job. */
const ANY_ATTACK = 'publicAttackValue'

type Column = 'mainAttr' | 'otherAttr'
function attributes(row: EquipRow, column: Column, count: number): [id: string, value: string][] {
  return Array.from({ length: count }, (_, i): [string, string] => [
    row[`${column}_${i}`] ?? '',
    row[`${column}_${i}Pars`] ?? '',
  ]).filter(([id]) => id && !row.tipshideatt?.includes(id))
}

/** What it gives, each as "name：value". */
export function mainAttributes(row: EquipRow): string[] {
  const job = GameAPI.selfData?.job ?? 0
  return attributes(row, 'mainAttr', 10)
    .map(
      ([id, value]) =>
        [id === ANY_ATTACK ? (MagicManager.jobAttIds[job] ?? id) : id, getValyeByJob(value)] as const,
    )
    .filter(([id]) => MagicManager.isShowMagicId(id))
    .map(([id, value]) => MagicManager.getMagicAttrTxt(id, value, job, false, { join: '：' }))
}

export function equipText(item: ShownItem, row: EquipRow): string {
  const rare = attributes(row, 'otherAttr', 15)
    .filter(([id]) => MagicManager.getMagicCfgById(id))
    .map(([id, value]) => MagicManager.getMagicAttrTxt(id, value))
  const parts = [
    rare.length ? HtmlUtils.setColor('[稀有属性]', GETWAY) + END + rare.join(END) : '',
    stateText(item, '#fbe047'),
    sourceText(item),
    row.equipTips,
  ]
  return parts.filter(Boolean).join(END)
}

/** Where it comes from. Names are players' own words. */
function sourceText({
  mapIdString: map,
  monsterNameString: monster,
  playerNameString: player,
  creatTime,
}: ShownItem): string {
  if (!map && !monster && !player) return ''
  const killer = HtmlUtils.escape(GameUtils.getRealName(player ?? ''))
  const time = DateUtils.formatTime2Date(Number(creatTime) || ServerTimeUtils.getSvrTime())
  const place = DataManager.getData('MapCfg', map ?? '')?.name ?? ''
  const lines = map
    ? Lang.equip_source_1.map((line, i) => format(line, [place, HtmlUtils.escape(monster), killer, time][i]))
    : Lang.equip_source.map((line, i) => format(line, ['', killer, time][i]))
  return [
    HtmlUtils.setColor('[物品来源]', GETWAY),
    ...lines.map(line => HtmlUtils.setColor(line, DEFAULT_MAIN)),
  ].join(END)
}
