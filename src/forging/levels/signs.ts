import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import { leadsSomewhere } from '../../hud/systems/systemButtons'

/** Whether the system of zodiac pieces (生肖) is open: otherwise their slots aren't shown. */
export function hasZodiac(): boolean {
  const zodiac = SysOpenManager.getSystemById('so_shengxiao')
  return zodiac !== undefined && leadsSomewhere(zodiac) && SysOpenManager.instance.isOpenById(zodiac.id)
}
