// The parts of a figure that its equipment changes: weapon, clothes, hat and shield.
import type { EquipBroadcastResp } from '../../../protocol/codec'
import { ATT } from '../../config/ATT'
import { GameAPI } from '../../core/GameAPI'
import { nakedBody } from '../../core/looks'
import { CritterManager } from '../../world/figures/CritterManager'
import { updateCritterModel } from '../../world/figures/mapLooks'
import { ItemIndex, ItemPlace } from './ItemConst'
import { getEquipConfigById, getResId } from './rows'
import { stock } from './stock'

const { equip, doulihudun } = ItemIndex
/** The slots that show on the figure, as "container,slot", with the attribute that holds the model. */
const looks = new Map<string, ATT>([
  [`${equip},${ItemPlace.WEAPON}`, ATT.net_weapon_res],
  [`${equip},${ItemPlace.CLOTHES}`, ATT.net_cloth_res],
  [`${doulihudun},${ItemPlace.PLACE_HAT}`, ATT.net_hat],
  [`${doulihudun},${ItemPlace.PLACE_SHIELD}`, ATT.net_shield],
])

const defaultLook = (att: ATT, gender: number): number => (att === ATT.net_cloth_res ? nakedBody(gender) : 0)

/** Updates the look of a slot from what is worn there; false for slots that don't show on the figure. */
export function refreshLook(container: number, slot: number): boolean {
  const att = looks.get(`${container},${slot}`)
  if (att === undefined) return false
  const id = stock.itemsInfo[container]?.[slot]?.id
  const isKnown = id !== undefined && getEquipConfigById(id) !== undefined
  GameAPI.setPlayerValue(att, isKnown ? getResId(id) : defaultLook(att, GameAPI.me.gender))
  return true
}

export const redrawSelf = (): void => updateCritterModel(GameAPI.me.critterData)

/** Shows that another player has changed his weapon, clothes, hat or shield. */
export function doWearAndTakeOffCloth({ id, weidu, index, resId }: EquipBroadcastResp): void {
  const figure = CritterManager.instance.getCritter(id)?.getData()
  const att = looks.get(`${weidu},${index}`)
  if (!figure || att === undefined) return
  const gender = figure.getNumber(ATT.net_gender)
  const job = figure.getNumber(ATT.net_job)
  figure.setValue(att, resId ? getResId(resId, gender, job) : defaultLook(att, gender))
  updateCritterModel(figure)
}
