// Texts of timed activities, wheels, towers and the pirate island.
export const activities = {
  txt_activity_time: '活动时间：%s',
  txt_activity_level: '等级要求：%s级',
  bagua_1: '活动时间：每日%s',
  txt_zshd_txt1: '活动进行中',
  txt_zshd_txt2: '活动未开启',
  txt_zshd_txt3: '活动已结束',
  txt_hf_txt1: '合服活动',
  hundunzhidi: '混沌之地',
  dazhan_shenqi_no_count: '今日挑战次数已用完',
  dazhan_shenqi_progress: '挑战进度：%s/%s',

  // ---- merged and new servers ----
  hefu_xyzp1: '剩余抽奖次数：%s',
  hefu_xyzp2: '抽奖次数不足',
  hefu_xyzp3: '再充值%s灵符可获得1次抽奖机会',
  hefu_xyzp4: '幸运转盘',
  hefu_czhl_info: '活动期间累计充值可领取对应的豪礼',
  hefu_czhl_success: '领取成功',
  kaifu_leicfk_info: '活动期间累计充值达到指定金额可领取反馈奖励',

  // ---- wheels ----
  // the single quotes are a mistake, with which `richText.ts` can deal
  lingfu_zhuapan: "<color=#fff000' size='20>充值20000灵符\n即可获得1次抽奖机会</color>",
  yyzhuanpan_title_1: '灵符转盘规则',
  /** The rules of the wheel for charms. */
  yyzhuanpan_title_2:
    '1.活动期间每真实充值20000灵符可获得1次抽奖机会\n' +
    '2.活动期间最多可获得100次抽奖机会\n' +
    '3.提前抽中大奖时可重置转盘，最多可重置10次',
  yyzhuanpan_tishi: '抽奖次数不足',
  xiShiZhuanPanTitle: '稀世转盘规则',
  xszp_zzcjz: '正在抽奖中',
  xszp_csbz: '抽奖次数不足',
  xszp_gxhd: '<color=#DACEB8>恭喜获得：%s</color>',
  xszp_yj: '永久',

  // ---- the heaven-pass tower ----
  tianguan_1: '再挑战%s次可获得所有大奖',
  tianguan_2: '请先通过上一层',
  tianguan_3: '您今日已经通关，点击确定离开地图',
  tianguan_5: '今日已全部领取',
  /** What the heaven passes hold, and what they cost. */
  tianguan_6:
    '勇闯天关层层皆有宝藏，5层必爆高级转生材料，10层必出高级技\n' +
    '能书，15层必出盘古斧，顶层必爆首饰魂石，进入天关需要消耗\n' +
    '天关门票（通关后或每日零点重置天关奖励及进度）',
  tianguan_enter_desc: '<color=#f3e4c8>是否前往勇闯天关第<color=#64ea1a>%d</color>层?</color>',
  tianguan_setOne_desc:
    '恭喜您今日已经全部通关,<color=#64ea1a>宝库进度已重置</color><br/>点击确定从<color=#64ea1a>第一层</color>开始重新挑战',

  // ---- the gem tower ----
  baoshita_title: '提示',
  /** The rules of the gem tower. */
  baoshita_info:
    '<color=#fff000>宝石秘境介绍：</color><br/>' +
    '1、前往宝石秘境投掷骰子，挑战高级守卫，获得强力宝石<br/>' +
    '2、每日有5次免费骰子机会<br/>' +
    '3、在宝石秘境50层隐藏了神秘转盘，可额外获得更多宝石<br/>' +
    '4、骰子和转盘的灵符消耗按次数逐渐上涨，每日重置<br/>' +
    '5、通关100层宝石秘境后，重新进入可继续从1层开始挑战，继续获取宝石<br/>' +
    '6、开放时间：每日0点05分-23点30分，23点0分-23点30分入口将关闭，在秘境里的不受影响',
  baoshita_shaizitxt1: '<color=#fff4e4> 剩余免费次数：<color=#64ea1a> %s </color> </color>',
  baoshita_shaizitxt3: '<color=#ff0202>%s</color>/<color=#fff4e4>%s</color>',
  baoshita_shaizitxt4: '<color=#64ea1a>%s</color>/<color=#fff4e4>%s</color>',
  baoshita_shaizitxt5: '<color=#fff4e4>是否花费<color=#64ea1a>%s灵符</color>，摇动骰子!</color>',
  baoshita_shaizitxt6: '正在投掷骰子',

  // ---- the pirate island: "haidao_" with the tab's number ----
  haidao_1: '<color=#a5906f>今日宝箱采集剩余次数：</color><color=#64ea1a>%s</color>',
  haidao_2: '<color=#a5906f>今日首领剩余击杀次数：</color><color=#64ea1a>%s</color>',
  haidao_3: '<color=#a5906f>今日魔神剩余击杀次数：</color><color=#64ea1a>%s</color>',

  /** The rules of the event in which players hold strongholds. */
  active_jiqingzhandian:
    '1.占领据点后每5秒获得一次奖励，必得元宝和一件随机道具\n' +
    '2.据点分为2倍、3倍和4倍，倍数越高奖励越多\n' +
    '3.每个据点只能由一名玩家占领，先进入者占领，死亡后据点空出\n' +
    '4.3倍和4倍据点位置固定，8个2倍据点随机出现，每分钟更换位置\n' +
    '5.活动中击杀玩家不增加罪恶值，死亡不掉落装备\n' +
    '6.进入活动后自动切换为全体攻击模式',
  dabaotxt1: '今日打宝次数：%s',
  dabaotxt2: '打宝次数不足',
} as const
