import { rows } from '../../core/rowQueries'

export function getActivitysByShow() {
  return rows('ActiveCfg').filter(row => Number(row.isHide ?? 0) === 0)
}
