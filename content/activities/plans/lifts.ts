// Sales of the lift cards (直升卡), which raise a system by many steps at once. Most are sold for two days. The card for
// dragon souls is always sold, since players reach that system at very different times.

import { systems } from '../../systems'
import { lifts } from '../lifts'
import { alwaysFromDay, forCharms, inAdvancedHall, onServerDays, type Plan } from '../plan'

interface Sales extends Pick<Plan, 'id' | 'when' | 'picture' | 'columns'> {}
/** The sales by the system that the card raises. */
const sales: Record<string, Sales> = {
  so_chibang: {
    id: 'kf_cbzs',
    when: onServerDays({ from: 16, days: 2, evenIfMerged: true }),
    picture: 'chibang',
  },
  so_fabao: {
    id: 'yy_fbzs',
    when: onServerDays({ from: 18, days: 2, evenIfMerged: true }),
    picture: 'fabao',
  },
  so_zuji: { id: 'kf_zjzs', when: onServerDays({ from: 20, days: 2, evenIfMerged: true }), picture: 'zuji' },
  so_chuansong: {
    id: 'kf_cszs',
    when: onServerDays({ from: 22, days: 2, evenIfMerged: true }),
    picture: 'tisheng',
  },
  so_longhun: { id: 'kf_lhzs', when: alwaysFromDay(1), picture: 'longhun', columns: inAdvancedHall },
}

export default lifts.flatMap(({ id: card, system, name, title, price }): Plan[] => {
  const sale = sales[system]
  if (!sale) return []
  return [
    {
      ...sale,
      name: `${name}直升`,
      desc: `一张直升卡，省去许多寻觅之苦。起步晚些的侠士，正好迎头赶上。`,
      fromLevel: systems[system].opens,
      sells: [{ name: title, price: forCharms(price), things: [[card, 1]], limit: 1 }],
    },
  ]
})
