import type { EyePlayer, LoginInitResponse, PlayerAttribute } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { ArrayUtils } from '../../core/ArrayUtils'
import { DataAPI } from '../../core/DataAPI'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { equipModel, hair, nakedBody } from '../../core/looks'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { CritterType, DIR } from '../figures/CritterConst'
import { CritterData, write } from '../figures/CritterData'
import { modelOfLook } from '../figures/lookModels'
import { otherPlayer, ownRecord, statistics } from './attributeFields'
import type { SelfData } from './SelfData'

/** The values of `death` for a dead player, and of `status` for a worn title. */
const DEAD = 1
const WORN = 1

/** Copies the fields of a message into the attributes that `fields` names. */
function copy<M extends object>(
  message: M,
  fields: { readonly [K in keyof M]?: ATT },
  data: CritterData,
): void {
  for (const [field, att] of Object.entries(fields) as [keyof M, ATT][]) data.setValue(att, message[field])
}

/** Converts the server's messages about players into attributes. */
export class CritterNetDataManager {
  /** Stores the player's strength in fights. */
  static initPlayerAttrData(message: PlayerAttribute): void {
    const data = GameAPI.me.critterData
    copy(message, statistics, data)
    data.setValue(ATT.net_speed, message.moveSpeed / 100)
  }

  /** Stores who and where the player is, and what he has reached. `SelfData` has stored its own part already. */
  static initMainData(message: LoginInitResponse): void {
    const { me } = GameAPI
    const data = me.critterData
    if (data.getValue(ATT.net_type) === undefined) write(data, initialAttributes(message))
    copy(message, ownRecord, data)
    const { hongBaoHuiShouTime: bonusLeft } = message
    write(data, {
      [ATT.net_type]: CritterType.SELF,
      [ATT.net_name]: me.realName,
      [ATT.net_dead]: message.death === DEAD,
      [ATT.attr_money]: Number(message.money),
      [ATT.attr_bind_money]: Number(message.bindMoney),
      [ATT.attr_gold]: Number(message.gold),
      [ATT.attr_bind_gold]: Number(message.bindGold),
      [ATT.attr_rongyubi]: Number(message.glory),
      [ATT.attr_exp_pool]: message.expPool,
      [ATT.net_bafulv]: message.baFuLv,
      [ATT.zanZhuDiscountTime]: message.zanZhuDiscountTime,
      [ATT.zanZhuLuckyStatus]: message.zanZhuLuckyStatus,
      [ATT.totalRealRecharge]: message.totalRechargeMoney,
      [ATT.qiLinZhiXinLevel]: message.qiLingZhiXinLevel,
      // the server sends the ms that are left, and the attribute is the server time of the end in seconds
      [ATT.attr_hongbao_double_time]:
        bonusLeft > 0 ? Math.floor((ServerTimeUtils.getSvrTime() + bonusLeft) / 1000) : 0,
    })
    if (me.verediInfo) data.setValue(ATT.anqi_every_reward_status, me.verediInfo.status)
    write(data, ownLooks(me, message))
  }

  /** The attributes of another player who has come into sight. */
  static createByEyeUser(message: EyePlayer): CritterData {
    const data = new CritterData()
    copy(message, otherPlayer, data)
    write(data, {
      [ATT.net_type]: CritterType.PLAYER,
      [ATT.net_name]: GameUtils.getRealName(message.name),
      // the message doesn't say where he looks
      [ATT.net_dir]: Math.floor(Math.random() * 8),
      [ATT.net_speed]: message.moveSpeed / 100,
      [ATT.net_dead]: message.death === DEAD,
      // players can't see how much others have paid
      [ATT.net_vip]: 0,
      [ATT.net_bafulv]: message.baFuLv,
      [ATT.net_title]: wornTitles(message.titleList),
      ...otherLooks(message),
    })
    if (GameUtils.isFireMap()) data.setValue(ATT.net_not_selected, true)
    return data
  }
}

type Wearer = Pick<EyePlayer, 'sex' | 'vocation' | 'clothItemId' | 'weaponItemId'>

/** The model of an item; `otherwise` if there is none. */
const modelOf = (item: string, { sex, vocation }: Wearer, otherwise = 0): number =>
  item ? equipModel(item, vocation, sex) : otherwise

const equipmentOf = (wearer: Wearer): Partial<Record<ATT, unknown>> => ({
  [ATT.net_cloth_res]: modelOf(wearer.clothItemId, wearer, nakedBody(wearer.sex)),
  [ATT.net_weapon_res]: modelOf(wearer.weaponItemId, wearer),
})

/** Attributes that a repeated login doesn't set again, since other messages have changed them meanwhile. */
const initialAttributes = (message: LoginInitResponse): Partial<Record<ATT, unknown>> => ({
  ...equipmentOf(message),
  [ATT.net_dir]: DIR.DIR_DOWN,
  [ATT.huoban_heti_skill_lv]: 0,
  [ATT.server_lv]: 0,
  [ATT.attr_sixtower_kill]: '',
  [ATT.battle_relive_times]: '',
})

function ownLooks(self: SelfData, { zuJiHuanHuaRank }: LoginInitResponse): Partial<Record<ATT, unknown>> {
  const pet = self.clothesPetHuanHuaid
  const skin = Number(self.clothesTransfromHuanHuaid)
  return {
    [ATT.net_wing_res]: modelOfLook('wing', self.wingHuanHuaType, self.wingHuanHuaid),
    [ATT.net_fabao_res]: modelOfLook('fabao', self.fabaoHuanHuaType, self.fabaoHuanHuaid),
    [ATT.net_foot]: DataAPI.getZujiResId(zuJiHuanHuaRank),
    [ATT.net_mount_down_res]: 0,
    [ATT.net_mount_up_res]: 0,
    [ATT.net_clothespresspet_res]: (pet > 0 && DataManager.getData('FashionPetCfg', pet)?.res) || 0,
    [ATT.net_clothespresstransform_res]: (skin && DataManager.getData('FashionTransfromCfg', skin)?.res) || 0,
  }
}

function otherLooks(message: EyePlayer): Partial<Record<ATT, unknown>> {
  const halo = DataAPI.getGuangHuanLevel(message.guangHuanHuanHuaRank)
  return {
    ...equipmentOf(message),
    [ATT.net_hat]: modelOf(message.douLiId, message, hair(message.sex)),
    [ATT.net_shield]: modelOf(message.hunDunId, message),
    [ATT.net_fashion_wing]: 0,
    [ATT.net_foot]: DataAPI.getZujiResId(message.zuJiHuanHuaRank),
    ...(halo && { [ATT.net_guanghuan_res]: halo.res }),
  }
}

/** The ids of the worn titles by slot, separated by a comma. */
function wornTitles(titles: EyePlayer['titleList']): string {
  if (!titles.length) return ''
  const places = ['', '']
  for (const { id, status, place } of titles) if (status === WORN) ArrayUtils.put(places, place, id)
  return places.join(',')
}
