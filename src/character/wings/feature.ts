// Wings (翅膀) and fabao (法宝): their levels, skins and bonds, and the look that the player has chosen.
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { feature, withMessage } from '../../core/feature'
import { rows } from '../../core/rowQueries'
import { dotOf } from '../../cultivation/growth/growing'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { canBond, canGainSkin } from './rules'
import { fabao, type WornTrack, wing } from './tracks'
import { WingAndFaBaoManager as manager } from './WingAndFaBaoManager'

const bus = EventUtils.instance

/** Makes a function that lists the ids of all items in the prices of these tables. */
const costsOf =
  (...tables: (WornTrack['skins'] | WornTrack['bonds'])[]) =>
  () =>
    tables.flatMap(table => rows(table).flatMap(row => row.needItem?.map(([id]) => id) ?? []))
const dots = (track: WornTrack, system: string) => ({
  step: dotOf(track.steps, { events: [track.events.step] }),
  skin: {
    system,
    isDue: () => canGainSkin(track),
    events: [track.events.skin],
    items: costsOf(track.skins),
  } satisfies RedDot,
  // the bonds (羁绊) have a system of their own
  bond: {
    system: `${system}jiban`,
    hint: `${system}jiban`,
    isDue: () => canBond(track),
    events: [track.events.bond, track.events.skin, track.events.step],
    items: costsOf(track.bonds),
  } satisfies RedDot,
})
const ofWing = dots(wing, 'so_chibang')
const ofFabao = dots(fabao, 'so_fabao')

export default feature({
  looks({ wingFetters, faBaoFetters }) {
    manager.intWingFettersList(wingFetters)
    manager.intFabaoFettersList(faBaoFetters)
  },
  messages: {
    [ProtoId.S_703]: manager.getNewWing,
    [ProtoId.S_704]: manager.getWingFetters,
    [ProtoId.S_705]: manager.getWingFetters,
    [ProtoId.S_713]: manager.getNewFabao,
    [ProtoId.S_714]: manager.getFabaoFetters,
    [ProtoId.S_715]: manager.getFabaoFetters,
  },
  results: {
    [ProtoId.S_701]: withMessage(manager.setWingUpLv),
    [ProtoId.S_711]: withMessage(manager.setFabaoUpLv),
    // after a refusal the page shows the old look again
    [ProtoId.S_702](result, message) {
      if (result === 0 && message) manager.setWingHuanHua(message)
      else bus.emit(EventType.CHIBANG_HUANHUA)
    },
    [ProtoId.S_712](result, message) {
      if (result === 0 && message) manager.setFabaoHuanHua(message)
      else bus.emit(EventType.FABAO_HUANHUA)
    },
  },
  redDots: {
    wing: ofWing.step,
    wing_skin: ofWing.skin,
    wing_jiban: ofWing.bond,
    fabao: ofFabao.step,
    fabao_skin: ofFabao.skin,
    fabao_jiban: ofFabao.bond,
  },
})
