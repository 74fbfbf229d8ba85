// Some bosses appear once enough monsters have been killed, so after each kill the client asks whether one has
// appeared.
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { lookForSummoned } from './travel'

export default feature({ events: { [EventType.CRITTER_DEAD]: lookForSummoned } })
