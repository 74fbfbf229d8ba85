import { events, placesOf, springs } from '../events'
import { rows } from '../rows'
import { pkmodes } from './MapCfg'

export default rows(
  'MapCfg',
  events.map((event, i) => {
    const [enterX, enterY] = event.enter ?? placesOf(event).enter
    return {
      ...{ id: event.map, name: event.name, resId: placesOf(event).res, pkmodes, enterX, enterY },
      ...{ isSpecial: 1, isShared: 1, canfly: 0, canFlyOut: 0, useRandomFu: 1, hideActiveBtn: 1 },
      // whoever sits on a spring must defend it
      ...(event === springs && { isArena: 1 }),
      hangupPoints: placesOf(event).hunts.map(([x, y]) => [x, y] as const),
      ...{ trackPanel: event.track, index: 300 + i },
    } as const
  }),
)
