// Texts of recharge, purchases, gifts, members' rights and daily rewards.
export const offers = {
  text_vip_tips: '成为%s可享受更多特权',
  vipbuySureTxt: '是否花费<color=#64ea1a>%s</color>开通<color=#64ea1a>%s</color>？',
  player_up_vip_wage: '提升会员等级可领取更多俸禄',
  mrcz_title_1: '提示',
  mrcz_title_2:
    '1.真实充值任意金额累计一定天数可获得累计奖励。\n2.领取完全部奖励后，次日会开启新一轮活动。\n',
  firstrecharge_desc: '首次充值任意金额即可领取超值奖励',
  rmb_tips_1: '充值%s元可领取',
  rmb_tips_2: '再充值%s元可领取',

  // ---- confirmations ----
  kaifu_buy_desc1: '<color=#fff4e4>是否花费<color=#64ea1a>%s灵符</color>，购买礼包!</color>',
  kaifu_buy_desc2: '<color=#fff4e4>是否花费<color=#64ea1a>%s元宝</color>，购买礼包!</color>',
  vip_buy_tip: '<color=#fff4e4>是否花费<color=#64ea1a>%s灵符</color>，购买魂环!</color>',
  pet_buy_desc: '<color=#64ea1a>购买%s后开启进化</color>',
  active_buy_zhanling: '是否花费<color=#64ea1a>%s灵符</color>购买战令等级？',
  show_prompt_recharge:
    '<color=#fff4e4>当前充值可消耗<color=#64ea1a>%s</color>代替，是否使用道具进行充值</color>',
  show_prompt_itemcount: '拥有数量：%s',
  lingfuduihuan_desc: '使用道具可兑换灵符，每日兑换次数有限',
  edit_libaoma: '请输入礼包码',

  // ---- gift pages ----
  chaozhi_gift1: '<color=#F3E4C8>再充值<color=%s>%s元</color>\n即可领取</color>',
  chaozhi_gift2: '<color=#F3E4C8>累计充值<color=%s>%s元</color>\n即可领取</color>',
  touzi_tuisong1: '您还有未领取的超值福利！\n<color=#64ea1a>超值投资,10倍奖励,仅此一次,错过不再有！</color>',
  txt_super_invest: '超值投资',
  txt_need_gold: '需要%s灵符',
  tequanhaoli: '特权好礼',
  /** Titles by page type. */
  sylb_title: {
    0: '每日礼包',
    1: '每周礼包',
    2: '每月礼包',
    3: '今日推荐',
    4: '新服礼包',
    5: '充值',
    6: '终身元宝',
    998: '累计充值',
    999: '成长基金',
  } as Readonly<Record<number, string>>,
  zsfl_txt_2: '今日消费%s灵符',
  zsfl_txt_5: '明日可返还%s灵符',

  // ---- shop ----
  btn_shop_title: '商  城',
  btn_shop_title_2: '商  店',
  tips_buy_nums: '剩余购买次数：%s',
} as const
