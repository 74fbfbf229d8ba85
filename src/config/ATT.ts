// DEVELOPERS.md explains the most common pinyin words in the names of attributes. Those for fights are: baoJi (BJ)
// critical hit, qieGe cutting damage, zengShang more damage, jianShang less damage, beiGong multiplied attack, renXing
// toughness, maBi paralysis, shiHua petrification. Before Attack, P stands for that of warriors, M for that of mages and
// D for that of taoists.

/**
 * The ids of attributes: the keys of what figures on the map and the player have, and of the changes that the server
 * reports. The numbers are part of the protocol. Design tables may name an attribute by its enum name, so the enum is
 * also used to look up names.
 */
export enum ATT {
  // who and where, currencies, experience, recharge totals
  /** the id of the figure */
  net_chrId = 0,
  /** nothing reads it at present */
  net_token,

  net_serverid = 3,
  net_name,
  net_level,
  net_job,
  net_gender,
  net_mapId,
  net_x,
  net_y,
  net_id,
  /** a `CritterType` */
  net_type,

  /** The side of the player in a contest; empty outside of contests. */
  net_group = 23,
  /** 元宝 that can't be traded */
  attr_bind_money,
  /** 元宝 */
  attr_money,
  /** 灵符 that can't be traded */
  attr_bind_gold,
  /** 灵符 */
  attr_gold,
  /** 荣誉, honour */
  attr_honour,
  /** Honour once more: some windows read this attribute, others `attr_honour`. */
  attr_rongyubi,
  net_dead,
  /** invisible (隐身) */
  attr_yinshen,

  attr_exp = 33,

  /** nothing reads it at present */
  attr_exp_pool = 35,

  /** payments today, in cents, including those with vouchers */
  attr_todayrecharge_rmb = 37,
  /** payments today in real money, in cents */
  attr_todayrecharge_real_rmb,
  /** all payments so far, in cents, including those with vouchers */
  attr_totalRechargeGold,
  /** all payments so far in real money, in cents */
  attr_ZRMB,

  net_dir = 46,

  /** nothing reads it at present */
  net_attackstate = 48,
  /** nothing reads it at present */
  net_pkstate,
  /** 1 while the player's name is orange, because he has attacked an innocent player */
  net_chengMing,

  /** the server's level (服务器等级), which decides how strong the foes of common events are */
  server_lv = 52,
  /** whether the player is a game master */
  net_gm,

  /** nothing reads it at present */
  net_pkmode = 56,

  /** The same payments as in `attr_ZRMB` once more: the window for founding a guild reads this attribute. */
  totalRealRecharge = 60,
  /** money from red packets that the player can still spend, in cents */
  redPacketGold,

  // fighting statistics
  net_hp = 101,
  net_maxhp,
  net_mp,
  net_maxmp,
  attr_MinAtk,
  attr_MaxAtk,
  minPAttack,
  maxPAttack,
  minMAttack,
  maxMAttack,
  minDAttack,
  maxDAttack,
  attr_MinDef,
  attr_MaxDef,
  minMDefense,
  maxMDefense,
  net_speed,
  attr_Hit,
  attr_Hit_rate,
  attr_Dodge,
  attr_Dodge_rate,
  attr_Recover,
  attr_HpAdd,
  attr_AtkAdd,
  attr_DefAdd,
  attr_AtkSpeed,
  attr_qieGeDamage,
  /** the chance of cutting damage */
  attr_qieGeDamage_lv,
  /** the increase of cutting damage */
  attr_qieGeDamage_rate,
  /** the chance of a critical hit */
  attr_BJ,
  /** the damage of critical hits */
  attr_BS,
  /** the increase of critical damage */
  attr_BSP,
  /** resistance to critical hits */
  attr_DefBJ,
  attr_renxing,
  attr_renxing_rate,
  /** how much less damage critical hits do to the figure (暴伤减免) */
  attr_baoJiMianShang,
  /** the chance of a hit with double damage (致命一击) */
  shuangBei,
  /** the chance of a hit with triple damage (卓越一击) */
  sanBei,
  /** the chance of a hit with fourfold damage (必杀一击) */
  siBei,
  attr_beigong,
  attr_HolyDamage,
  attr_HolyDamage_rate,
  attr_damage,
  attr_IgnoreDef,
  /** more damage by skills (技能伤害) */
  attr_damageSkill,
  attr_partnerDamage,
  attr_partnerDamageRate,
  attr_Lucky,
  attr_curse,
  attr_bossZengShang,
  /** more damage to all monsters, not only to bosses (对怪增伤) */
  attr_bossZengShang_rate,
  /** resistance to damage that is thrown back (反伤抗性) */
  kangBossFanTanValue,
  /** the chance that the figure strikes back when it is hit (反伤加成) */
  kangBossFanTan_p,
  attr_materialBao,
  /** the chance that gear drops (爆装概率) */
  attr_equip_dlgl,
  /** the chance that the player keeps his gear (防爆装概率) */
  attr_equip_fdlgl,
  /** points for killing innocent players, 20 for each; above 0 the player's name is red */
  net_pkvalue,
  attr_DamageAdd,
  attr_DamageSub,
  attr_pkZengShangRate,
  attr_pkJianShangRate,
  zsZengShang,
  fsZengShang,
  dsZengShang,
  zsJianShang,
  fsJianShang,
  dsJianShang,
  attr_mabi,
  attr_mabi_dikang,
  attr_shihua,
  attr_kangShiHua,
  /** life drain (吸血), as a fixed amount */
  attr_xi_hp,
  /** life drain, as a share of the damage */
  xiHpJiLv,
  /** resistance to life drain, as a fixed amount */
  kangBossHpRec_a,
  /** resistance to life drain, as a share */
  kangBossHpRec_p,
  /** how much cheaper composing is */
  hechengXH,
  /** how much more taking things apart gives */
  decomposeRate,
  /** how many more coins recycling gives */
  recycleCurrencyRate,
  /** how much more material recycling gives */
  recycleMaterialRate,
  /** how much more practice skills gain (熟练度加成) */
  skillExpRate,

  /** less damage by monsters, as a fixed amount (怪物减伤) */
  reductionBossDamage = 185,
  /** less damage by monsters, as a share (怪伤减免) */
  reductionBossHarm,
  attr_partnerDamageChange,
  attr_mpRecovery,
  attr_mpJianShang,
  attr_mpRecoveryDouble,

  /** damage that mana absorbs */
  attr_mpDiShang = 193,
  attr_maBiTime,
  attr_maBiCd,
  /** resistance to hits with double damage */
  attr_kangDouble,
  /** resistance to hits with triple damage */
  attr_kangTriple,
  /** attack on gods and demons (神魔) */
  vereDiAttackValue,
  vereDiAttackRate,
  vereDiDefenseValue,
  vereDiDefenseRate,
  vereDiBaoJi,
  vereDiBaoShangValue,
  vereDiBaoShangRate,
  vereDiQieGeValue,
  vereDiQieGeRate,
  vereDiZengShang,
  vereDiJianShang,
  vereDiBeiGong,
  vereDiDrugRate,
  vereDiDrugDamage,

  /** the ms by which each step of the figure is shorter */
  realMoveSpeed = 215,
  /** more damage in the sky tower (通天塔) */
  tongTianTaRate,

  attr_vereDiSanBei = 220,

  // growth levels, guild, hang-up times, counters and flags
  net_vip = 301,
  /** the number of rebirths */
  net_zslevel,
  /** the stars of reincarnation, which bring the rebirths (`net_zslevel`) */
  zhuansheng_star,
  net_guild_id,
  net_guild_name,
  /** the player's position in his guild */
  net_guild_title,
  /** contribution to the guild, which buys goods and skills there */
  attr_family_gongxian,
  /** the time for which the player can hang up while he is away */
  guajiTime,
  /** the days left on the card for hanging up; 0 for no card */
  guijiday,
  /** 1 while the player can claim more time for hanging up */
  guajiTimeLingQu,
  /** nothing reads it at present */
  guajidayout,
  /** 1 until the player first claims time for hanging up, although the name says the opposite */
  guaJiExperienced,

  /** titles that the map gives for the time being: ids, joined by "," */
  net_map_title = 314,
  /** the player's kills and those needed, such as "2,5" */
  attr_sixtower_kill,
  /** 1 while the player can claim his daily bonus */
  attr_daily_wage,

  /** the number of the player's last soul ring */
  attr_hunhuan_lv = 318,
  /** how many cells the bag has gained */
  packageExpand,
  /** how many cells the storage has gained */
  storeExpand,
  /** activity points today */
  attr_huoyuedu,

  /** how many floors of the heaven passes (天关) are cleared since the player last began at the bottom */
  attr_tower_floor = 323,
  net_teamid,
  /** the level of the crown (冠冕) above all titles */
  longmian_lv,
  /** how many titles the player can wear at the same time */
  attr_title_slot,
  /** how many items the next revival on the spot costs */
  attr_Relive_item_count,
  /** whether the player has the gold sponsorship */
  attr_huangjin_vip,
  /** whether the player has the diamond sponsorship */
  attr_zuanshi_vip,
  /** whether the player has the king sponsorship */
  attr_wangzhe_vip,
  /** 1 once red packets for gear are doubled */
  attr_hongbao_double_status,

  /** the level of fusing with the partner (合体) */
  huoban_heti_skill_lv = 333,
  /** the tickets for maps that the player has */
  menPiaos,
  /** 1 while the player has an unread report about hanging up */
  hasGuaJiShouYi,
  /** the id of the worn clothes from the wardrobe */
  net_fashion_cloth,
  /** the id of the worn weapon from the wardrobe */
  net_fashion_weapon,
  net_fashion_wing,
  /** nothing reads it at present */
  net_fashion_show,
  /** the lives in a contest that are left, and all of them, such as "2,3" */
  battle_relive_times,
  /** the level of divine might (神威), which gives the player's title */
  net_fenghao_lv,
  /** nothing reads it at present */
  juBaoOnlineTime,
  /** nothing reads it at present */
  juBaoTodayReceiveCount,
  /** crystals, which buy rare destinies */
  mingge_chip,
  /** experience for raising destinies */
  mingge_exp,
  zanZhuDiscountTime,
  /** the state of the title for all three sponsorships */
  zanZhuLuckyStatus,
  /** star energy, which raises constellations */
  att_xingxiu_exp,
  /** how many times the player has exchanged items for star energy today */
  att_xingneng_count,
  /** the level of cultivation */
  attr_xiulian_lv,
  /** spirit (灵气), which raises cultivation */
  attr_ling_count,
  /** the floor of the gem tower on which the player stands */
  net_gemTowerLevel,
  /** ordinary rolls in the gem tower today */
  net_gemTowerMoneyCount,
  /** golden rolls in the gem tower today */
  net_gemTowerGoldCount,
  /** the highest floor of the gem tower that the player has reached */
  net_gemTowerMaxLvel,
  /** rewards for welfare bosses that the player has taken today */
  net_fuliBossEnterCount,
  /** rewards for helping with welfare bosses that the player has taken today */
  net_fuliBossAssistCount,
  /** experience for the skill that captures souls */
  sheHunExp,

  /** points for the goods in the guild's store */
  familyStoreScore = 360,
  /** the torches that the player has for the bonfire */
  campFireCount,
  /** the stars of the holy beasts */
  shengshouLv,
  /** taming points for the holy beasts */
  shengshouExp,
  /**
   * 1 to open the systems whose rows name this attribute as their `openEquip`; at present none does. The same holds for
   * `shengShouOpen` and `shenShiOpen`.
   */
  wuShengOpen,
  shengShouOpen,
  /** 1 once the player may recycle automatically */
  autoRecycleSetting,
  /** see `wuShengOpen` */
  shenShiOpen,
  /** when the next draw from the treasury of mirrors is free, in seconds */
  baoJianFreeTime,
  /** how many items the player has drawn from that treasury */
  baoJianCount,
  /** the land of gods and demons that the player has reached */
  net_veredi_lv,
  /** 1 while the daily reward of the hidden weapon can be claimed */
  anqi_every_reward_status,
  /** nothing reads it at present */
  newyear_yanhua_collect_times,
  /** how many times the player has turned the wheel of firecrackers */
  newyear_yanhua_wheel_times,
  /** above 0 once the player has paid for the further rewards of the New Year trials */
  newyear_lnsl_rate,
  /** 1 while the daily reward of the sky tower can be claimed, 2 afterwards */
  tongtianta_day_reward_status,
  /** the player's tier in the 3v3 arena */
  wenDingRank,
  /** The player's level when the levels of systems last changed. Systems that were open then stay open. */
  settledLevel,
  /** Systems up to this level are open. Those of higher levels open one after the other. */
  openedLevel,

  // further growth and pet statistics
  /** nothing reads it at present */
  attr_Tequan_Tiyan_1 = 501,
  /** when the offer to double red packets ends, in seconds */
  attr_hongbao_double_time,
  /** 0 on maps where players show no titles */
  map_show_title,
  /** nothing reads it at present */
  attr_Vip_Exp,
  /** the number of the last ring of the primal spirit (元神) */
  net_yuanshen_lv,
  /** nothing reads it at present */
  net_yuanshen_times,
  /** nothing reads it at present */
  net_yuanshen_useitems,
  // nothing reads the attributes from here to `attr_hero_damage` at present
  attr_pet_hp,
  attr_pet_def,
  attr_pet_hpReply,
  attr_pet_mabi,
  attr_pet_atkSpeed,
  attr_hero_damage,
  /** 0 for the leader of a team, 1 for its other members */
  team_lead,
  // nothing reads the attributes from here to `attr_ZHQieGeRate` at present
  attr_zdrzLv,
  attr_zdrzExp,
  attr_zdrzDayExp,
  attr_zdrzMj,
  attr_zdrzJh,
  attr_todayVipExp,
  helpThTime,
  fubenSucceedTime,
  attr_zdrzMj2,
  attr_ZHLevel,
  attr_ZHRate,
  attr_ZHQieGe,
  attr_ZHQieGeRate,
  /** the level of the mystic blade (玄兵) */
  net_xuanbing_star,
  /** the level of the dragon soul (龙魂) */
  net_longhun_lv,
  /** the stars of the battle shield (战盾) */
  net_zhandun_lv,
  /** the level of the jade seal (玉玺) */
  net_yuxi_star,
  /** the id of a monster's row in `MonsterCfg` */
  net_template_id,
  /** the floor of the heaven passes that the player has paid for, but not cleared */
  attr_tower_paid,

  // looks and what the map shows
  /** the model of the clothes that are shown; for monsters and things, that of the whole figure */
  net_cloth = 2000,
  net_weapon,
  net_wing,

  net_hat = 2004,
  net_shield,
  /** the layer of a mount above its rider, which stays empty: mounts have no models */
  net_mount_up,
  /** the layer of a mount below its rider, which stays empty, too */
  net_mount_down,
  /** the effect of the footprints */
  net_foot,
  /** nothing reads it at present */
  net_fabao,
  /** nothing reads it at present */
  net_height,
  net_team_name,
  /** a player's worn titles, or the title of a monster or NPC */
  net_title,
  /** the model of a temporary shape; 0 for none */
  net_transform_res,
  /** the model of the worn clothes; `net_cloth` is the one that is shown */
  net_cloth_res,
  net_weapon_res,
  net_wing_res,
  net_mount_down_res,
  net_mount_up_res,
  /** whether the figure's name is visible */
  net_show_name,
  net_name_color,
  /** the amount of a dropped item, or the state of a trap */
  net_show_count,
  /** how many buffs keep the figure from moving */
  disable_move,
  /** how many buffs keep the figure from attacking */
  disable_attack,
  /** how many buffs have the tag `BUFFTAG.FLY`; nothing reads it at present */
  disable_fly,
  /** how many buffs freeze the figure, which then stays at one frame */
  disable_render,
  /** how many buffs have the tag `BUFFTAG.SKILL`; nothing reads it at present */
  disable_skill,
  /** how many buffs hide the figure */
  disable_show,
  /** a `PK_RELATION` */
  net_pk_relation,
  /** the time that collecting takes; 0 for what the player collects by walking over it */
  net_collecttime,
  /** the `mainType` of the monster in `MonsterCfg` */
  net_monster_type,
  /** the place from which a dropped item falls */
  net_special_value,
  /** whether the settings hide the figure */
  net_hide,
  net_monster_quality,
  /** 1 if a dropped item is for the player, his team or his guild, -1 for everybody, 0 for others */
  net_item_owner,
  /** ms until the monster disappears, if its name counts them down */
  net_disapear_time,
  /** whether the monster belongs to others and the player spares it */
  net_bemonster,
  /** the id of the player to whom a companion, a summoned creature or a trap belongs */
  net_owner_id,
  /** the icon of a dropped item */
  net_img_name,
  /** the effect that marks a dropped item; 0 for none */
  net_item_effect,
  /** whether the figure stays when it dies, since it can revive */
  net_can_relive,
  /** whether the figure can't be selected */
  net_not_selected,
  /** how many times the button for the next target has chosen the figure */
  net_selected_step,
  net_fabao_res,
  /** the model of the shape that the player has chosen in the wardrobe */
  net_clothespresstransform_res,
  net_clothespresspet_res,
  /** the rank of nobility */
  net_bafulv,
  /** 1 for pets that pick up items */
  net_ispick_pet,
  /** the effect at the feet of a boss */
  net_boss_foot_effect,
  /** whether the figure has no shadow */
  net_block_shadow,
  net_xuanbing_useItem,
  /** when the item was dropped */
  net_item_droptime,
  /** the level of inner power */
  net_neiGongLevel,
  net_zuJiLevel,
  /** the tier of the worn footprints; 0 for none */
  net_zuJiHuanHuaRank,
  /** how often the player has donated gear today */
  net_equipJuanXianCount,
  net_guanghuan_res,
  /** the type of the worn halo; 0 for none */
  net_guanghuan_huanhua_type,
  /** the level of the halo */
  net_guanghuan_lv_key,
  /** the level of the ring of speed that the player is lent for some days; 0 for none */
  experienceGear,
  /** until when the ring of speed is lent, in ms by the server's clock */
  experienceTime,
  /** the level of the heart of the spirits (器灵之心) */
  qiLinZhiXinLevel,
}

/** How a gain of an attribute is announced. */
export enum GainKind {
  NUMBER = 1,
  PERCENTAGE = 2,
  /** The upper end of a range, which is announced together with the lower end. */
  RANGE = 3,
  /** The lower end of a range, which isn't announced by itself. */
  LOWER_END = 4,
}
/** An attribute whose gains are announced. `key` is its row in `ItemMACfg`, with its name and colour. */
export type TipsAttr =
  | { readonly value_type: GainKind.NUMBER | GainKind.PERCENTAGE; readonly key: string }
  | { readonly value_type: GainKind.RANGE; readonly key: string; readonly otherKey: ATT }
  | { readonly value_type: GainKind.LOWER_END }

const number = (key: string): TipsAttr => ({ value_type: GainKind.NUMBER, key })
const rate = (key: string): TipsAttr => ({ value_type: GainKind.PERCENTAGE, key })
const upper = (key: string, otherKey: ATT): TipsAttr => ({ value_type: GainKind.RANGE, key, otherKey })
const lower: TipsAttr = { value_type: GainKind.LOWER_END }

/** Lists of attributes that need special treatment. */
export class NetAttConst {
  /** The attributes whose values stay texts. All others are converted to numbers. */
  static readonly AttNotNeed2Str: Readonly<Record<number, 1 | undefined>> = {
    [ATT.net_name]: 1,
    [ATT.net_chrId]: 1,
    [ATT.net_template_id]: 1,
    [ATT.net_teamid]: 1,
    [ATT.net_group]: 1,
    [ATT.net_serverid]: 1,
    [ATT.net_team_name]: 1,
    [ATT.net_guild_id]: 1,
    [ATT.net_guild_name]: 1,
    [ATT.net_fashion_cloth]: 1,
    [ATT.net_fashion_weapon]: 1,
    [ATT.net_fashion_wing]: 1,
    [ATT.attr_sixtower_kill]: 1,
    [ATT.net_map_title]: 1,
    [ATT.battle_relive_times]: 1,
  }

  /** The attributes whose gains are shown as a floating notice. */
  static readonly need_tips_attr: Readonly<Record<number, TipsAttr | undefined>> = {
    [ATT.net_maxhp]: number('hpValue'),
    [ATT.net_maxmp]: number('mpValue'),
    [ATT.attr_Hit]: number('mingZhongValue'),
    [ATT.attr_Dodge]: number('shanBiValue'),
    [ATT.attr_Recover]: number('hpRecoveryValue'),
    [ATT.attr_BS]: number('baoJiShangHaiValue'),
    [ATT.attr_renxing]: number('renXingValue'),
    [ATT.attr_HolyDamage]: number('shenShengValue'),
    [ATT.attr_qieGeDamage]: number('qieGeDamageValue'),
    [ATT.vereDiAttackValue]: number('vereDiAttackValue'),
    [ATT.vereDiDefenseValue]: number('vereDiDefenseValue'),
    [ATT.vereDiBaoShangValue]: number('vereDiBaoShangValue'),
    [ATT.vereDiQieGeValue]: number('vereDiQieGeValue'),

    [ATT.attr_BJ]: rate('baoJiRate'),
    [ATT.attr_BSP]: rate('baoJiShangHaiRate'),
    [ATT.attr_DefBJ]: rate('kangBaoJi'),
    [ATT.attr_AtkSpeed]: rate('attackSpeedRate'),
    [ATT.net_speed]: rate('moveSpeedRate'),
    [ATT.attr_AtkAdd]: rate('attackRate'),
    [ATT.attr_HpAdd]: rate('hpRate'),
    [ATT.attr_DefAdd]: rate('defenseRate'),
    [ATT.attr_DamageAdd]: rate('appendHarmRate'),
    [ATT.attr_DamageSub]: rate('reductionHarmRate'),
    [ATT.attr_beigong]: rate('beiGongRate'),
    [ATT.zsZengShang]: rate('zsZengShang'),
    [ATT.fsZengShang]: rate('fsZengShangRate'),
    [ATT.dsZengShang]: rate('dsZengShangRate'),
    [ATT.zsJianShang]: rate('zsJianShang'),
    [ATT.fsJianShang]: rate('fsJianShangRate'),
    [ATT.dsJianShang]: rate('dsJianShangRate'),
    [ATT.vereDiBaoJi]: rate('vereDiBaoJi'),
    [ATT.vereDiQieGeRate]: rate('vereDiQieGeRate'),
    [ATT.vereDiZengShang]: rate('vereDiZengShang'),
    [ATT.vereDiJianShang]: rate('vereDiJianShang'),
    [ATT.vereDiBeiGong]: rate('vereDiBeiGong'),

    [ATT.maxPAttack]: upper('pAttackValue', ATT.minPAttack),
    [ATT.maxMAttack]: upper('mAttackValue', ATT.minMAttack),
    [ATT.maxDAttack]: upper('dAttackValue', ATT.minDAttack),
    [ATT.attr_MaxDef]: upper('pDefenseValue', ATT.attr_MinDef),
    [ATT.maxMDefense]: upper('mDefenseValue', ATT.minMDefense),
    [ATT.minPAttack]: lower,
    [ATT.minMAttack]: lower,
    [ATT.minDAttack]: lower,
    [ATT.attr_MinDef]: lower,
    [ATT.minMDefense]: lower,
  }
}
