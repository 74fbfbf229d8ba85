import { GameAPI } from '../../core/GameAPI'
import { grouped, rows } from '../../core/rowQueries'

export function getActivitysByShow() {
  return rows('ActiveCfg').filter(row => Number(row.isHide ?? 0) === 0)
}
export function getQuickDatas() {
  const level = Number(GameAPI.selfData?.level ?? 0)
  const open = rows('QuickLinkCfg').filter(row => Number(row.openlv) <= level)
  const links = grouped(open, row => row.type)
  return [[...links.keys()], links] as const
}
