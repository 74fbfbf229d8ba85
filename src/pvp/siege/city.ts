import type { Message } from '../../../protocol/codec'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'

/** The ms from midnight until 20:15, when a siege begins. If the wait is shorter, the siege is today. */
export const TODAY_MS = 72_900_000

/** The officers of the city, as the server last sent them. */
export const city = {
  officers: [] as Message<'GongshaMsgPanelResp'>['list'],

  take({ list }: Message<'GongshaMsgPanelResp'>): void {
    city.officers = list
    EventUtils.instance.emit('CITY_CHANGED')
  },
  /** Whether the player is the lord and has a free office to give away. */
  get hasVacancy(): boolean {
    const [lord, ...others] = city.officers
    return !!lord?.name && lord.id === GameAPI.selfId && others.some(({ name }) => !name)
  },
}
