import type { Message } from '../../../protocol/codec'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'

/** Whose the city is, as the server told it last. */
export const city = {
  officers: [] as Message<'GongshaMsgPanelResp'>['list'],

  take({ list }: Message<'GongshaMsgPanelResp'>): void {
    city.officers = list
    EventUtils.instance.emit('CITY_CHANGED')
  },
  /** The player is its lord, and an office waits for a player. */
  get hasVacancy(): boolean {
    const [lord, ...others] = city.officers
    return !!lord?.name && lord.id === GameAPI.selfId && others.some(({ name }) => !name)
  },
}
