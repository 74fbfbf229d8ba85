// The hall of the new year.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { NewYearManager } from './NewYearManager'

declare module '../../core/events' {
  interface Events {
    /** The hall shall show this activity. */
    SKIP_NEWYEAR_PANEL: [activity: string]
  }
}

export default feature({
  results: {
    [ProtoId.S_272](result) {
      if (result === 0) NewYearManager.instance.onPaid()
    },
  },
  ended: () => NewYearManager.destroyInstance(),
})
