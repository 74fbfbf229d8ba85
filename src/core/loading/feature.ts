import { fill } from '../../engine/needs'
import { images } from '../../engine/page/pictures'
import { loaderManager } from '../../needs/loaderManager'
import { feature } from '../feature'
import { LoaderManager } from './LoaderManager'
import { BeforLoadKey, MainBeforManager } from './MainBeforManager'

export default feature({
  fills: [
    fill(loaderManager, {
      loadData: LoaderManager.loadData,
      tablesLoaded: () => MainBeforManager.setKey(BeforLoadKey.loaderConfig),
    }),
  ],
  events: {
    // what didn't come while the connection was bad is asked for again; the line itself may have outlived that
    SOCKET_CONNECT: images.forgetMissing,
    MAP_WILL_CHANGE: images.forgetMissing,
  },
})
