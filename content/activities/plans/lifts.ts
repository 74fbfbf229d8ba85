// Cards that save many steps. Most are sold for two days; that of the last system, which nobody reaches at the same time, as
// long as one has had none.

import { systems } from '../../systems'
import { lifts } from '../lifts'
import { alwaysFrom, charms, lateFrom, type Plan } from '../plan'

interface Sales extends Pick<Plan, 'id' | 'when' | 'picture' | 'more'> {}
const sales: Record<string, Sales> = {
  so_chibang: { id: 'kf_cbzs', when: lateFrom(16, 2), picture: 'chibang' },
  so_fabao: { id: 'yy_fbzs', when: lateFrom(18, 2), picture: 'fabao' },
  so_zuji: { id: 'kf_zjzs', when: lateFrom(20, 2), picture: 'zuji' },
  so_chuansong: { id: 'kf_cszs', when: lateFrom(22, 2), picture: 'tisheng' },
  so_longhun: { id: 'kf_lhzs', when: alwaysFrom(1), picture: 'longhun', more: { hdId: 'huodong101' } },
}

export default lifts.flatMap(({ id: card, system, name, title, price }): Plan[] => {
  const sale = sales[system]
  if (!sale) return []
  return [
    {
      ...sale,
      name: `${name}直升`,
      desc: `一张直升卡，省去许多寻觅之苦。起步晚些的侠士，正好迎头赶上。`,
      from: systems[system].opens,
      sells: [{ name: title, price: charms(price), things: [[card, 1]], limit: 1 }],
    },
  ]
})
