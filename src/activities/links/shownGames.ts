import { rows } from '../../core/rowQueries'

/** The games that the timetable shows. */
export function getActivitysByShow() {
  return rows('ActiveCfg').filter(row => Number(row.isHide ?? 0) === 0)
}
