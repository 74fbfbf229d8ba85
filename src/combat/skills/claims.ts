// Whose a monster's drops would be, as the server tells it.
import { UserConst } from '../../config/UserConst'
import { GameAPI } from '../../core/GameAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'

/** Full names, by the monster's id. */
const owners = new Map<string, string>()

export const claims = {
  told({ id, name }: { id: string; name: string }): void {
    if (name) owners.set(id, name)
    else owners.delete(id)
  },
  forget: (id: string): boolean => owners.delete(id),
  clear: (): void => owners.clear(),
}

/** The player fights by itself for nobody else's monsters, unless it is told to. */
export function isLeftToOthers(id: string): boolean {
  const owner = owners.get(id)
  if (owner === undefined || owner === GameAPI.selfData?.origanlName) return false
  return UserConfigManager.getConfigVal(UserConst.attack_other_monster, 0) === 1
}
