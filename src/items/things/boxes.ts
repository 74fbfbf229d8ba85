// Boxes from which one chooses. The server reads them by the same rule.
import type { JOB } from '../../config/enums'
import type { ItemRow } from '../tables'

const boxes = [
  ...['M_RandomLieMingItem', 'M_LieMingZiXuanXiang', 'B_LieMingZiXuanXiang', 'M_ZiXuanXiang'],
  ...['M_JiNengZiXuanXiang', 'M_XingXiuZiXuanXiang', 'M_QiLingZiXuanXiang'],
]

/** What somebody of a job finds in it: "name:id,count:id,count" for all, or one such text a job between "#". */
export function choicesOf({ useAttr, useAttrPars }: ItemRow, job: JOB): { id: string; count: number }[] {
  if (!boxes.includes(useAttr?.[0] ?? '')) return []
  const parts = String(useAttrPars?.[0] ?? '').split('#')
  const own = (parts.length > 1 ? parts[job] : parts[0]) ?? ''
  return own
    .split(':')
    .slice(1)
    .map(entry => {
      const [id = '', count = '1'] = entry.split(',')
      return { id, count: Number(count) || 1 }
    })
}
