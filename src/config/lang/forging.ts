// Texts of the forging windows, with their rules.
export const forging = {
  zhuzao_title_1: '强 化',
  zhuzao_title_2: '淬 炼',
  zhuzao_title_3: '宝 石',
  zhuzao_title_4: '主 宰',
  zhuzao_title_5: '觉 醒',
  zhuzao_1: '强化成功率：%s',

  qianghua_1: '强化说明',
  /** The rules of strengthening. */
  qianghua_2:
    '1.强化的对象是基础装备位，当更换装备后，强化属性不会消失\n' +
    '2.强化有概率失败，失败后装备强化等级不变\n' +
    '3.每次使用强化石数量越多，强化概率越高。',
  qianghua_3: '强化等级已满',
  qianghua_4: '强化失败，强化等级不变',
  jinglian_1: '精炼说明',
  jinglian_2: '1.精炼的对象是装备位，更换装备后精炼属性不会消失\n2.精炼不会失败，消耗对应的道具即可提升等级',
  juexing_1: '觉醒说明',
  /** The rules of awakening. */
  juexing_2:
    '1.升级神装的对象是装备位，当更换装备后，神装属性不会消失\n' +
    '2.升级神装不会失败，消耗对应的道具即可获得属性\n' +
    '3.神装增加的百分比属性需要穿戴相应的装备才能生效',
  shenzhuang_1: '主宰说明',
  shenzhuang_2:
    '1.主宰的对象是装备位，更换装备后主宰属性不会消失\n2.全部装备位达到同一等级时，激活对应的主宰套装',
  cuilian_1: '淬炼说明',
  /** The rules of tempering. */
  cuilian_2:
    '1.斗笠、护盾、玄兵、龙魂、玉玺穿戴后可进行淬炼\n' +
    '2.淬炼消耗对应的道具与货币，淬炼等级不会下降\n' +
    '3.淬炼达到指定等级后激活对应的淬炼技能',
  lianhun_1: '附魔说明',
  /** The rules of enchanting. */
  lianhun_2:
    '1.附魔的对象是基础装备位和生肖装备位，没有穿戴相应的装备时无法附魔。\n' +
    '2.当装备卸下或更换后，附魔属性不会消失',
  shenbing_1: '神兵说明',
  shenbing_2: '1.消耗神兵精华可提升神兵星级\n2.每提升十星神兵进阶一次，进阶后外观与技能一并提升',
  shenqi_leader: '神器',
  shenjia_3: '神甲已激活',
  shenjia_4: '神甲未激活',
  shenjia_5: '神甲激活后可提升：',
  shenjia_6: '集齐%s件神甲可激活套装',
  xilian_better_tips: '您有未保存的高级属性，确定要放弃吗？',

  // ---- gems ----
  baoshi_1: '宝石总等级达到%d级可激活全能宝石孔位',
  baoshi_2: '当前宝石总等级：%d级',
  baoshi_3: '请先选择要镶嵌的宝石',
  /** The rules of setting gems. */
  baoshi_4:
    '1.镶嵌宝石需要先开启宝石孔位，开孔石可在商城购买\n' +
    '2.镶嵌宝石达到一定等级，可激活全能宝石镶嵌\n' +
    '3.宝石属性在装备位上，穿不穿装备宝石属性均生效',
  baoshi_6:
    "<img src='icon1' align=center/><color=#64ea1a>%s</color><img src='icon2' align=center/><color=#64ea1a>%s</color>",
  baoshi_7: "<img src='icon1' align=center/><color=#64ea1a>%s</color>",
  baoshi_8: "<img src='icon2' align=center/><color=#64ea1a>%s</color>",

  // ---- compose, make, decompose ----
  compose_1: '合成模板不存在',
  compose_2: '合成费用不足，无法合成',
  compose_3: '合成材料不足，无法合成',
  compose_4: '合成成功',
  compose_6: '请选择要合成的道具',
  compose_7: '可合成数量：%s',
  compose_item: '合成道具',
  compose_txt: '合成需要：%s',
  compose_error: '合成失败',
  compose_make_fail: '打造失败',
  dazao_1: '打造材料不足，无法打造',
  dazao_2: '打造模板不存在',
  decompose_1: '分解模板不存在',
  decompose_2: '分解成功',
  decompose_3: '没有装备或道具可分解',
  decompose_4: '背包空间不足，无法分解',
  decompose_5: '分解数量不合法',
  shenzhuang_fenjie_one: '当前神装星级较高，极其稀有，是否继续分解？',
  shenzhuang_fenjie_all: '背包内拥有高星级稀有神装，是否继续分解？',

  // ---- enchanting ----
  fumo_level_for: '附魔等级：%s',
  fumo_text_for: '附魔属性：%s',
  fumo_yuansu_text_for: '%s元素：%s',
  fumo_cost: '附魔消耗：%s',
  yuansufumocost: '元素附魔消耗：%s',
  yuansushentongcost: '元素神通消耗：%s',
  pc_yuansu_goto_uplv: '元素等级不足，请先提升元素等级',
  yuansupet_desc: '元素宠物等级越高，元素伤害越高',
  desc_wing_ys: '羽翼元素加成：%s',
} as const
