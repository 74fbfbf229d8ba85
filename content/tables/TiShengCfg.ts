import { ACTIVE_IDS } from '../../src/config/enums'
import type { SysOpenRow, TiShengRow } from '../../src/hud/tables'
import { PANEL_ID } from '../../src/ui/panels/PANEL_ID'
import { rows } from '../rows'
import { type SystemId, systems } from '../systems'
import features from './SysOpenCfg'

// What the player is told that could be raised now: one line for each feature that strengthens, in the order in which
// they open, and some for parts of them and for gifts. The red dots decide which of the lines are there.
const NEVER = 9999
const known = new Map(features.entries)

const line = (id: string, name: string, of: SystemId, more: Partial<TiShengRow> = {}): TiShengRow => ({
  id,
  name,
  cmd: openOf(known.get(of)),
  index: systems[of].opens,
  minLv: systems[of].opens,
  maxLv: NEVER,
  ...more,
})
/** A button closes its window when it is open; a hint never does. */
const openOf = (feature: SysOpenRow | undefined) => ['open', ...(feature?.cmd ?? []).slice(1)]

/** A page of a window that has several. */
const tab = (panel: PANEL_ID, index: number) => ({ cmd: ['open', panel, index] })
/** As a text: to the wardrobe a bare 0 means the page that was shown last. */
const wardrobe = (index: number) => ({ cmd: ['open', PANEL_ID.ClothespressPanel, `${index}`] })

const growing = (Object.keys(systems) as SystemId[]).filter(id => systems[id].part > 0 && known.has(id))

export default rows('TiShengCfg', [
  // a bubble over the list stands for it
  line('so_firstrecharge_new', '首充好礼', 'so_firstrecharge_new', { index: 0 }),
  ...growing.map(id => line(id, known.get(id)?.name ?? '', id)),

  line('so_ronglu', '熔炉合成', 'so_ronglu'),
  line('so_dazao', '魔龙打造', 'so_molongdazao'),
  line('so_zbjinjie', '装备进阶', 'so_zbjinjie'),
  line('so_shizhuang', '激活时装', 'so_yichu', wardrobe(0)),
  line('so_shizhuang1', '时装升星', 'so_yichu', wardrobe(0)),
  line('so_huanwu', '激活幻武', 'so_yichu', wardrobe(1)),
  line('so_huanwu1', '幻武升星', 'so_yichu', wardrobe(1)),
  line('so_title', '激活称号', 'so_yichu', wardrobe(2)),
  line('so_title1', '称号升星', 'so_yichu', wardrobe(2)),
  line('so_longmian', '冠冕升级', 'so_yichu', wardrobe(2)),
  line('so_huaxing', '激活化形', 'so_shenquan', wardrobe(3)),
  line('so_genchong', '激活跟宠', 'so_yichu', wardrobe(4)),
  line('so_tujiankaiqi', '开启图鉴', 'so_tujian'),
  line('so_tujianjihuo', '激活图鉴', 'so_tujian'),
  line('so_tujianqianghua', '图鉴强化', 'so_tujian', tab(PANEL_ID.TuJianPanel, 3)),
  line('so_tujianlianhua', '图鉴炼化', 'so_tujian', tab(PANEL_ID.TuJianPanel, 1)),
  line('so_shoucangshengqi', '圣器收藏', 'so_shoucang', tab(PANEL_ID.CollectPanel, 0)),
  line('so_shoucangpangu', '盘古符收藏', 'so_shoucang', tab(PANEL_ID.CollectPanel, 1)),
  line('so_shenzhuangdazao', '神装打造', 'so_shenzhuang1'),
  line('so_shenzhuangjianding', '神装鉴定', 'so_shenzhuang1'),
  line('so_shenzhuangdakong', '神装打孔', 'so_shenzhuang1'),
  line('so_shenzhuangxiangqian', '神装镶嵌', 'so_shenzhuang1'),
  line('so_zhandun', '战盾', 'so_xuanbing'),
  line('so_shenbing', '神兵', 'so_huaijiushenbing'),
  line('so_hanghuijineng', '行会技能', 'so_hanghui', tab(PANEL_ID.FamilyPanel, 3)),

  // gifts and rewards carry a badge
  line('so_huoyuedu', '活跃奖励', 'so_mubiao', { jiaobiao: 1 }),
  line('so_miji', '秘籍奖励', 'so_miji', { jiaobiao: 1 }),
  line('so_tumorenwu', '屠魔任务', 'so_tumorenwu', { jiaobiao: 1 }),
  line('so_tongxingzheng', '通行证奖励', 'so_tongxingzheng', { jiaobiao: 1 }),
  line('so_hf_tongxingzheng', '战令奖励', 'so_hf_tongxingzheng', { jiaobiao: 1 }),
  line('so_chaozhihaoli', '超值豪礼', 'so_chaozhihaoli', { jiaobiao: 1 }),
  line(ACTIVE_IDS.Activity_KFTH_Skill_Gift, '武学礼包', 'so_hfhuodong', {
    cmd: ['open', PANEL_ID.ActivityPanel, `hdId=huodong02&tab=${ACTIVE_IDS.Activity_KFTH}`],
    jiaobiao: 1,
  }),
  line('so_touzi', '投资回报', 'so_kftouzi', { jiaobiao: 1 }),
  line('so_hongbaohuishou', '红包回收', 'so_hongbaohuishou1', { jiaobiao: 1 }),
  // the lord of the city pays it
  line('so_daywage', '每日俸禄', 'so_tequan', {
    cmd: ['travel', ['npc', 'm1011001']],
    jiaobiao: 1,
    minLv: 100,
  }),
])
