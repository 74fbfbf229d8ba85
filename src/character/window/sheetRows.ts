// The attributes that the pages of the character window list.
import { ATT } from '../../config/ATT'
import { VOCATION_STR } from '../../config/constants'

export enum ValueType {
  TEXT = 0,
  PLAIN = 1,
  PERCENT = 2,
  RANGE = 3,
}
export interface SheetRow {
  /** The row of `ItemMACfg` with the attribute's name; empty if `name` is given. */
  key: string
  value: ATT
  /** The upper end of a range. */
  value2?: ATT
  type: ValueType
  /** Texts for the values 0, 1, 2 ... */
  texts?: readonly string[]
  name?: string
}

/** Attributes that every player has. */
export const basics: readonly SheetRow[] = [
  { key: 'hpValue', value: ATT.net_maxhp, type: ValueType.PLAIN },
  { key: 'hpRecoveryValue', value: ATT.attr_Recover, type: ValueType.PLAIN },
  { key: 'mpValue', value: ATT.net_maxmp, type: ValueType.PLAIN },
  { key: 'mpRecoveryValue', value: ATT.attr_mpRecovery, type: ValueType.PLAIN },
  { key: 'mpJianShang', value: ATT.attr_mpJianShang, type: ValueType.PERCENT },
  { key: 'mpDiShang', value: ATT.attr_mpDiShang, type: ValueType.PLAIN },
  { key: 'pAttackValue', value: ATT.minPAttack, value2: ATT.maxPAttack, type: ValueType.RANGE },
  { key: 'mAttackValue', value: ATT.minMAttack, value2: ATT.maxMAttack, type: ValueType.RANGE },
  { key: 'dAttackValue', value: ATT.minDAttack, value2: ATT.maxDAttack, type: ValueType.RANGE },
  { key: 'pDefenseValue', value: ATT.attr_MinDef, value2: ATT.attr_MaxDef, type: ValueType.RANGE },
  { key: 'mDefenseValue', value: ATT.minMDefense, value2: ATT.maxMDefense, type: ValueType.RANGE },
  { key: 'vereDiAttackValue', value: ATT.vereDiAttackValue, type: ValueType.PLAIN },
  { key: 'vereDiAttackRate', value: ATT.vereDiAttackRate, type: ValueType.PERCENT },
  { key: 'vereDiDefenseValue', value: ATT.vereDiDefenseValue, type: ValueType.PLAIN },
  { key: 'vereDiDefenseRate', value: ATT.vereDiDefenseRate, type: ValueType.PERCENT },
]

/** Attributes that come from gear and cultivation. */
export const specials: readonly SheetRow[] = [
  { key: 'mingZhongValue', value: ATT.attr_Hit, type: ValueType.PLAIN },
  { key: 'shanBiValue', value: ATT.attr_Dodge, type: ValueType.PLAIN },
  { key: 'hpRate', value: ATT.attr_HpAdd, type: ValueType.PERCENT },
  { key: 'attackRate', value: ATT.attr_AtkAdd, type: ValueType.PERCENT },
  { key: 'defenseRate', value: ATT.attr_DefAdd, type: ValueType.PERCENT },
  { key: 'attackSpeedRate', value: ATT.attr_AtkSpeed, type: ValueType.PERCENT },
  { key: 'moveSpeedRate', value: ATT.net_speed, type: ValueType.PERCENT },
  { key: 'qieGeDamageLv', value: ATT.attr_qieGeDamage_lv, type: ValueType.PERCENT },
  { key: 'qieGeDamageValue', value: ATT.attr_qieGeDamage, type: ValueType.PLAIN },
  { key: 'vereDiQieGeValue', value: ATT.vereDiQieGeValue, type: ValueType.PLAIN },
  { key: 'vereDiQieGeRate', value: ATT.vereDiQieGeRate, type: ValueType.PERCENT },
  { key: 'qieGeDamageRate', value: ATT.attr_qieGeDamage_rate, type: ValueType.PERCENT },
  { key: 'baoJiRate', value: ATT.attr_BJ, type: ValueType.PERCENT },
  { key: 'baoJiShangHaiValue', value: ATT.attr_BS, type: ValueType.PLAIN },
  { key: 'baoJiShangHaiRate', value: ATT.attr_BSP, type: ValueType.PERCENT },
  { key: 'kangBaoJi', value: ATT.attr_DefBJ, type: ValueType.PERCENT },
  { key: 'vereDiBaoJi', value: ATT.vereDiBaoJi, type: ValueType.PERCENT },
  { key: 'vereDiBaoShangValue', value: ATT.vereDiBaoShangValue, type: ValueType.PLAIN },
  { key: 'vereDiBaoShangRate', value: ATT.vereDiBaoShangRate, type: ValueType.PERCENT },
  { key: 'renXingValue', value: ATT.attr_renxing, type: ValueType.PLAIN },
  { key: 'renXingRate', value: ATT.attr_renxing_rate, type: ValueType.PERCENT },
  { key: 'baoJiMianShangRate', value: ATT.attr_baoJiMianShang, type: ValueType.PERCENT },
  { key: 'shuangBei', value: ATT.shuangBei, type: ValueType.PERCENT },
  { key: 'sanBei', value: ATT.sanBei, type: ValueType.PERCENT },
  { key: 'siBei', value: ATT.siBei, type: ValueType.PERCENT },
  { key: 'beiGong', value: ATT.attr_beigong, type: ValueType.PERCENT },
  { key: 'vereDiBeiGong', value: ATT.vereDiBeiGong, type: ValueType.PERCENT },
  { key: 'ignoreDefense', value: ATT.attr_IgnoreDef, type: ValueType.PERCENT },
  { key: 'damageSkill', value: ATT.attr_damageSkill, type: ValueType.PERCENT },
  // in points, as the blessing oil raises it
  { key: 'lucky', value: ATT.attr_Lucky, type: ValueType.PLAIN },
  { key: 'bossZengShangRate', value: ATT.attr_bossZengShang_rate, type: ValueType.PERCENT },
  { key: 'vereDiZengShang', value: ATT.vereDiZengShang, type: ValueType.PERCENT },
  { key: 'kangBossFanTanValue', value: ATT.kangBossFanTanValue, type: ValueType.PLAIN },
  { key: 'kangBossFanTanRate', value: ATT.kangBossFanTan_p, type: ValueType.PERCENT },
  { key: 'equipDiaoLuoRate', value: ATT.attr_equip_dlgl, type: ValueType.PERCENT },
  { key: 'equipFangDiaoLuoRate', value: ATT.attr_equip_fdlgl, type: ValueType.PERCENT },
  { key: 'reductionBossDamageValue', value: ATT.reductionBossDamage, type: ValueType.PLAIN },
  { key: 'reductionBossHarm', value: ATT.reductionBossHarm, type: ValueType.PERCENT },
  { key: 'vereDiJianShang', value: ATT.vereDiJianShang, type: ValueType.PERCENT },
  { key: 'maBiRate', value: ATT.attr_mabi, type: ValueType.PERCENT },
  { key: 'maBiTime', value: ATT.attr_maBiTime, type: ValueType.PERCENT },
  { key: 'kangShuangBei', value: ATT.attr_kangDouble, type: ValueType.PERCENT },
  { key: 'kangSanBei', value: ATT.attr_kangTriple, type: ValueType.PERCENT },
  { key: 'vereDiSanBei', value: ATT.attr_vereDiSanBei, type: ValueType.PERCENT },
]

/** The player's profession and his points for killing innocent players, and rates for fights, crafts and skills. */
export const status: readonly SheetRow[] = [
  { key: '', value: ATT.net_job, type: ValueType.TEXT, texts: VOCATION_STR, name: '职        业：' },
  { key: '', value: ATT.net_pkvalue, type: ValueType.PLAIN, name: '罪  恶  值：' },
  { key: 'appendHarmRate', value: ATT.attr_DamageAdd, type: ValueType.PERCENT },
  { key: 'reductionHarmRate', value: ATT.attr_DamageSub, type: ValueType.PERCENT },
  { key: 'pkZengShangRate', value: ATT.attr_pkZengShangRate, type: ValueType.PERCENT },
  { key: 'pkJianShangRate', value: ATT.attr_pkJianShangRate, type: ValueType.PERCENT },
  { key: 'zsZengShang', value: ATT.zsZengShang, type: ValueType.PERCENT },
  { key: 'fsZengShang', value: ATT.fsZengShang, type: ValueType.PERCENT },
  { key: 'dsZengShang', value: ATT.dsZengShang, type: ValueType.PERCENT },
  { key: 'tongTianRate', value: ATT.tongTianTaRate, type: ValueType.PERCENT },
  { key: 'zsJianShang', value: ATT.zsJianShang, type: ValueType.PERCENT },
  { key: 'fsJianShang', value: ATT.fsJianShang, type: ValueType.PERCENT },
  { key: 'dsJianShang', value: ATT.dsJianShang, type: ValueType.PERCENT },
  { key: 'maBiRate', value: ATT.attr_mabi, type: ValueType.PERCENT },
  { key: 'kangMaBi', value: ATT.attr_mabi_dikang, type: ValueType.PERCENT },
  { key: 'xiHpValue', value: ATT.attr_xi_hp, type: ValueType.PLAIN },
  { key: 'kangXiHpValue', value: ATT.kangBossHpRec_a, type: ValueType.PLAIN },
  { key: 'xiHpRate', value: ATT.xiHpJiLv, type: ValueType.PERCENT },
  { key: 'kangXiHpRate', value: ATT.kangBossHpRec_p, type: ValueType.PERCENT },
  { key: 'decomposeRate', value: ATT.decomposeRate, type: ValueType.PERCENT },
  { key: 'componseRate', value: ATT.hechengXH, type: ValueType.PERCENT },
  { key: 'skillExpRate', value: ATT.skillExpRate, type: ValueType.PERCENT },
]
