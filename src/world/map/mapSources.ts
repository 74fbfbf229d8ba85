import { BundleType, LoaderManager } from '../../core/loading/LoaderManager'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { readMapFile } from './mapFile'

/** Where the parts of a map are loaded from. */
export const mapSources = {
  /** The map's data file, or the reason why there is none. */
  data: async (res: string): Promise<Uint8Array> => {
    const path = `mapdata/${res}`
    const bytes = await new Promise<Uint8Array>((ready, fail) =>
      LoaderManager.loadResByType(
        path,
        'bytes',
        (error, bytes) => (bytes ? ready(bytes) : fail(error)),
        BundleType.BundleData,
      ),
    )
    try {
      readMapFile(bytes)
    } catch (error) {
      await LoaderManager.distrust(path, BundleType.BundleData)
      throw error
    }
    return bytes
  },
  /** A blurred whole: what shows where tiles are still on their way. */
  small: (res: string): string => RemoveLoadUtils.getSmallMapUrl(res),
  tile: (res: string, name: string): string => RemoveLoadUtils.getImgUrl(`map/${res}/${name}`, '.jpg'),
}
