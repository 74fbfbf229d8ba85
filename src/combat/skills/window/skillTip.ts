import { SKILL_TYPE_DESC } from '../../../config/constants'
import { COLOR_CONST } from '../../../config/enums'
import { HtmlUtils } from '../../../core/HtmlUtils'
import type { SkillRow } from '../../tables'
import { SkillManager } from '../SkillManager'
import { inSeconds, talentsOf } from './skillDetails'

/** The skill that has a different icon for each level. */
const CHANGING_ICON = '16001'

/** The skill that a tip is for: one of the player's, or only a base id. */
export interface TipRequest {
  id?: string | number
  lv?: number
  model?: { id: number }
}
export interface SkillTip {
  name: string
  level: string
  cooldown: string
  type: string
  icon: string
  text: string
}

/** Text in the main colour of tips. */
const inMain = (text: string) => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
export const caption = (text: string): string => HtmlUtils.setColor(text, COLOR_CONST.GETWAY)

/** The texts of a skill's tip. A skill that isn't learned is described by its first level. */
export function tipOf({ id, lv = 0, model }: TipRequest): SkillTip | undefined {
  const base = String(model?.id ?? id ?? '')
  const row = SkillManager.getSkillCfgByLv(base, Math.max(1, lv))
  if (!row) return undefined
  const learned = lv < 1 ? '未学习' : `${lv}级`
  return {
    name: row.name,
    level: lv >= row.maxLv ? '已满级' : learned,
    cooldown: inSeconds(row.cd),
    type: SKILL_TYPE_DESC[row.type] ?? '',
    icon: base === CHANGING_ICON ? `${base}_${lv}` : base,
    text: inMain(`${caption('[技能说明]')}<br/>${row.desc}${talentLines(lv, row)}`),
  }
}

function talentLines(lv: number, row: SkillRow): string {
  const lines = talentsOf(lv, row).map(({ text, isActive }) =>
    HtmlUtils.setColor(text, isActive ? COLOR_CONST.GREEN : COLOR_CONST.DEFAULT_MAIN),
  )
  return lines.length ? `<br/>${caption('[天赋效果]')}<br/>${lines.join('<br/>')}` : ''
}
