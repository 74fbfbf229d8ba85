import { SKILL_TYPE_DESC } from '../../../config/constants'
import { COLOR_CONST } from '../../../config/enums'
import { HtmlUtils } from '../../../core/HtmlUtils'
import type { SkillRow } from '../../tables'
import { SkillManager } from '../SkillManager'
import { inSeconds, talentsOf } from './skillDetails'

/** Its picture changes as it rises. */
const CHANGES = '16001'

/** What a tip is asked for: a skill of the player, or only a base id. */
export interface Asked {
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

const inMain = (text: string) => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
export const caption = (text: string): string => HtmlUtils.setColor(text, COLOR_CONST.GETWAY)

export function tipOf({ id, lv = 0, model }: Asked): SkillTip | undefined {
  const base = String(model?.id ?? id ?? '')
  const row = SkillManager.getSkillCfgByLv(base, Math.max(1, lv))
  if (!row) return undefined
  const learned = lv < 1 ? '未学习' : `${lv}级`
  return {
    name: row.name,
    level: lv >= row.maxLv ? '已满级' : learned,
    cooldown: inSeconds(row.cd),
    type: SKILL_TYPE_DESC[row.type] ?? '',
    icon: base === CHANGES ? `${base}_${lv}` : base,
    text: inMain(`${caption('[技能说明]')}<br/>${row.desc}${talentLines(lv, row)}`),
  }
}

function talentLines(lv: number, row: SkillRow): string {
  const lines = talentsOf(lv, row).map(({ text, isActive }) =>
    HtmlUtils.setColor(text, isActive ? COLOR_CONST.GREEN : COLOR_CONST.DEFAULT_MAIN),
  )
  return lines.length ? `<br/>${caption('[天赋效果]')}<br/>${lines.join('<br/>')}` : ''
}
