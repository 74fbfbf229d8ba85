import { rows } from '../rows'

const thing = (id: number, name: string, resId: number, time: number) => ({
  id: String(id),
  name,
  resId,
  mainType: 900,
  subType: 0,
  mapId: 'm1021',
  chantTime: [String(time), String(time)] as [string, string],
})

export default rows('CollectCfg', { points: { mapId: 'MapCfg' } }, [
  thing(902101, '灵草', 604101, 2000),
  thing(902102, '玄铁矿', 604102, 3000),
  thing(902103, '宝箱', 604103, 3000),
])
