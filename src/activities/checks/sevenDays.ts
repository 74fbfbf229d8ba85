// The goals of the first seven days: two lists, each with rewards for the number of goals.
import type { Message } from '../../../protocol/codec'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { areGone } from '../../hud/systems/offers'
import { caches } from './caches'
import { getTaskStatus } from './passes'

/** The first list's kind of task. */
const FIRST = 41
const DAYS = 7

/** The claims of a row; `kind` 1 is the second list. 0 when it wasn't claimed. */
export const getSevenStatus = (kind: number, row: number): number =>
  claimed(kind === 1 ? 'deificationList' : 'glanceList', row)
export const getSevenAccumulateStatus = (kind: number, row: number): number =>
  claimed(kind === 1 ? 'deificationAccumulateList' : 'glanceAccumulateList', row)

type Lists = Omit<Message<'SevenGodResp'>, 'time'>
const claimed = (list: keyof Lists, row: number): number =>
  caches.sevenGodData?.[list].find(({ id }) => id === row)?.isClaimed ?? 0

export function onSevenDays(data: Message<'SevenGodResp'>): void {
  caches.sevenGodData = data
  EventUtils.instance.emit(EventType.SEVENDAYBEGOD)
}

/** Some of the rewards for the number of goals are still to be had. */
export const hasGoalRewards = (): boolean =>
  !areGone(
    rows('SevenDayBeGodListCfg'),
    ({ taskType, id }) => getSevenAccumulateStatus(taskType - FIRST, id) !== 0,
  )

/** Something of the list can be claimed. */
export function checksevenDayBeGod(kind: 0 | 1): boolean {
  if (ServerTimeUtils.getOpenServerDay() > DAYS || !caches.sevenGodData) return false
  const ofList = ({ taskType }: { taskType: number }) => taskType === FIRST + kind
  const goals = rows('SevenDayBeGodCfg').filter(ofList)
  const open = goals.filter(({ id }) => getSevenStatus(kind, id) === 0)
  const taken = goals.length - open.length
  return (
    open.some(({ taskId = [] }) => getTaskStatus(taskId)) ||
    rows('SevenDayBeGodListCfg').some(
      row => ofList(row) && getSevenAccumulateStatus(kind, row.id) === 0 && taken >= row.tssknum,
    )
  )
}
