// The people of the cities and the first ground (NPC).
import { DIR } from '../../src/world/figures/CritterConst'
import type { NpcRow } from '../../src/world/tables'
import { rows } from '../rows'

// figures
const elder = 603101
const merchant = 603102
const guard = 603103
const smith = 603104
const hunter = 603131
const healer = 603121
const herbalist = 603122
const dealer = 603123
const lord = 603124
export const envoy = 603125
export const keeper = 603126
const fire = 604104

/**
 * A townsperson: the id, name, figure, cell, the window that opens when a player talks to him, and further columns. The
 * id begins with that of the map.
 */
export const npc = (
  id: string,
  name: string,
  resId: number,
  initX: number,
  initY: number,
  npcFun?: string,
  more: Partial<NpcRow> = {},
): NpcRow => ({
  id,
  mapId: id.slice(0, -3),
  name,
  resId,
  initX,
  initY,
  dir: DIR.DIR_DOWN,
  showNameOnMap: 1,
  transferId: `n${id.slice(1)}`,
  ...(npcFun && { npcFun }),
  ...more,
})

export default rows('NpcCfg', { references: { mapId: 'MapCfg', npcFun: 'NpcFunCfg' } }, [
  npc('m1011001', '城主·顾长青', lord, 60, 27, 'f_talk', { title: '青石城' }),
  npc('m1011002', '商人·柳三娘', merchant, 91, 74, 'f_talk', { title: '集市' }),
  npc('m1011003', '守卫', guard, 57, 114, 'f_talk', { showNameOnMap: 0 }),
  npc('m1011008', '守卫', guard, 62, 114, 'f_talk', { showNameOnMap: 0 }),
  npc('m1011004', '铁匠·石大锤', smith, 25, 56, 'f_talk', { title: '铁匠铺' }),
  npc('m1011005', '传送使', envoy, 67, 65, 'f_transfer', { title: '传送' }),
  npc('m1011006', '九霄接引使', elder, 53, 65, 'f_talk', { title: '跨服' }),
  npc('m1011046', '药师·白芷', healer, 70, 53, 'f_talk', { title: '治疗' }),
  npc('m1011047', '回收商·钱满', dealer, 50, 53, 'f_talk', { title: '销毁' }),
  npc('m1011048', '武圣·裴旻', lord, 44, 59, 'f_talk', { title: '封号·转职' }),
  // the client knows this id, which doesn't begin with that of the map
  npc('m1091001', '篝火', fire, 19, 74, undefined, { mapId: 'm1011' }),
  npc('m1021001', '猎户·老周', hunter, 82, 20, 'f_talk', { title: '猎户营地' }),
  npc('m1021002', '守墓人', keeper, 86, 106, 'f_talk', { title: '幽冥洞' }),
  npc('m201001', '传送使', envoy, 46, 46, 'f_transfer', { title: '传送' }),
  npc('m201044', '药师·云芝', herbalist, 34, 46, 'f_talk', { title: '治疗' }),
])
