import type { RedPointId } from './RedPointId'

/**
 * Dots that a system's button shows in addition to those that name it as their `system`: those of several things behind
 * one button, and those that may be lit before the system opens. Some of the ids, such as `so_team`, belong to no system
 * of the game now.
 */
export const systemDots: Readonly<Record<string, readonly (keyof typeof RedPointId)[]>> = {
  so_huodongdating: ['miji', 'huoyuedu', 'guaji'],
  so_chibang: ['wing_jiban'],
  so_fabao: ['fabao_jiban'],
  so_zuoqi: ['zuoqi'],
  so_ronglu: ['dazao'],
  so_lianhun: ['lianhun_rh', 'lianhun_xz'],
  so_bafujihua: ['bafuzhuli', 'chaozhihaoli'],
  so_tequan: ['shenChong', 'tumorenwu'],
  so_beibao: ['bag_red'],
  so_shenbing: ['shenbing'],
  so_hongbaohuishou1: ['hongbaoRecycle'],
  so_hongbaohuishou2: ['hongbaoRecycle'],
  so_xuanbing: ['xuanBing', 'yuXi'],
  so_zhuansheng: ['xiulian', 'neigong', 'shengshou', 'lingbao'],
  so_yichu: ['huaxing', 'genchong', 'zuji'],
  so_mail: ['mail'],
  so_team: ['team'],
  so_friend: ['friend'],
  so_zudui: ['team'],
  so_haoyou: ['friend'],
  so_shejiao: ['mail', 'team', 'friend'],
  so_bayedating: ['gongshaOpen', 'liudaoOpen', 'gongshaRenMing', 'duoqizhan', 'lingtuOpen'],
  so_zhuzao: ['qianghua', 'cuilian', 'zhuzai', 'juexing', 'baoshi', 'lianqi'],
  so_qirichengshen: ['sevenDayBeGod1', 'sevenDayBeGod2'],
  so_xianshifuli: ['xianshijingxi_red'],
  so_shenzhuang: ['shenzhuangdaozao', 'shenzhuangjianding'],
  so_shenzhuang1: ['shenzhuangdaozao', 'shenzhuangjianding'],
  so_jubaolingfu: ['jubaopen'],
  so_xingyunxing: ['tovrelXingyunxing'],
  so_shoucang: ['shoucang_shengqi', 'shoucang_pangufu'],
  so_tongxingzheng: ['chaojizhanling_reward', 'chaojizhanling_task'],
  so_hefutongxingzheng: ['hefuzhanling_reward', 'hefuzhanling_task'],
  so_hf_tongxingzheng: ['hefuzhanling_reward', 'hefuzhanling_task'],
  so_kftouzi: ['touzi'],
  so_shenmotouzi: ['shenmotouzi'],
  so_shenzhu: ['shenmozhuzai', 'shenmofumo', 'shenmojinglian', 'shenmoxilian', 'shenmofuling'],
  so_veredi: ['veredi', 'feisheng', 'anqi', 'shenhun', 'qiling', 'shenLiLevel'],
}
