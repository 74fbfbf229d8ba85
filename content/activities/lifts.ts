// Cards that save many steps, each sold for two days.
import { lifts } from '../lifts'
import { systems } from '../systems'
import { charms, lateFrom, type Plan } from './plan'

const sales: Record<string, readonly [id: string, day: number, picture: string]> = {
  so_chibang: ['kf_cbzs', 16, 'chibang'],
  so_fabao: ['yy_fbzs', 18, 'fabao'],
  so_zuji: ['kf_zjzs', 20, 'zuji'],
  so_chuansong: ['kf_cszs', 22, 'tisheng'],
}

export default lifts.flatMap(({ id: card, system, name, title, price }): Plan[] => {
  const [id, day, picture] = sales[system] ?? []
  if (!id || !day || !picture) return []
  return [
    {
      id,
      name: `${name}直升`,
      desc: `一张直升卡，省去许多寻觅之苦。起步晚些的侠士，正好迎头赶上。`,
      picture,
      when: lateFrom(day, 2),
      from: systems[system].opens,
      sells: [{ name: title, price: charms(price), things: [[card, 1]], limit: 1 }],
    },
  ]
})
