import type { MonsterRow } from '../../src/world/tables'
import { rows } from '../rows'

const monster = (
  id: number,
  name: string,
  resId: number,
  lv: number,
  maxHp: number,
  more: Partial<MonsterRow> = {},
): MonsterRow => ({
  id: String(id),
  name,
  resId,
  lv,
  maxHp,
  mainType: 1,
  subType: 0,
  quality: 0,
  ...more,
})

export default rows('MonsterCfg', { points: { mapId: 'MapCfg' } }, [
  monster(102101, '灰狼', 601101, 1, 60, { mapId: 'm1021' }),
  monster(102102, '小妖', 601102, 3, 110, { mapId: 'm1021' }),
  monster(102103, '山魈', 601103, 6, 240, { mapId: 'm1021' }),
  monster(102104, '火鸦', 601107, 8, 300, { mapId: 'm1021' }),
  monster(102105, '毒蛛', 601105, 10, 420, { mapId: 'm1021' }),
  monster(102106, '树妖', 601106, 13, 680, { mapId: 'm1021' }),
  monster(102107, '骷髅兵', 601104, 15, 820, { mapId: 'm1021' }),
  monster(102201, '牛魔将', 602101, 20, 12000, {
    mapId: 'm1021',
    quality: 3,
    nameColor: '#ff9600',
    mapPoints: [[110, 125]],
    referPoints: [[110, 125]],
    referId: ['1'],
  }),
  monster(301101, '幽冥骷髅', 601104, 12, 600, { mapId: 'm3011' }),
  monster(301102, '洞窟毒蛛', 601105, 12, 560, { mapId: 'm3011' }),
  monster(301201, '幽冥牛将', 602101, 18, 9000, {
    mapId: 'm3011',
    quality: 3,
    nameColor: '#ff9600',
    mapPoints: [[30, 14]],
    referPoints: [[30, 14]],
    referId: ['2'],
  }),
])
