import { BundleType, LoaderManager } from '../../core/loading/LoaderManager'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'

/** Where the parts of a map are loaded from. */
export const mapSources = {
  /** The map's data file, or the reason why there is none. */
  data: (res: string): Promise<Uint8Array> =>
    new Promise((ready, fail) =>
      LoaderManager.loadResByType(
        `mapdata/${res}`,
        'bytes',
        (error, bytes) => (bytes ? ready(bytes) : fail(error)),
        BundleType.BundleData,
      ),
    ),
  /** A blurred whole: what shows where tiles are still on their way. */
  small: (res: string): string => RemoveLoadUtils.getSmallMapUrl(res),
  tile: (res: string, name: string): string => RemoveLoadUtils.getImgUrl(`map/${res}/${name}`, '.jpg'),
}
