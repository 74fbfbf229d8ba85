// Hunts that summon a boss: each one that falls may have been the last that it took.
import { EventType } from '../../core/EventType'
import { feature } from '../../core/feature'
import { lookForSummoned } from './travel'

export default feature({ events: { [EventType.CRITTER_DEAD]: lookForSummoned } })
