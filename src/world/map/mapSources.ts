import { BundleType, LoaderManager } from '../../core/loading/LoaderManager'
import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { readMapFile } from './mapFile'

/** The files of a map. */
export const mapSources = {
  /** Loads a map's data file. A damaged one isn't kept for the next time. */
  data: async (res: string): Promise<Uint8Array> => {
    const path = `mapdata/${res}`
    const bytes = await new Promise<Uint8Array>((ready, fail) =>
      LoaderManager.loadResByType(
        path,
        'bytes',
        (error, loaded) => (loaded ? ready(loaded) : fail(error)),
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
  /** The address of the small picture, which is shown while tiles are loading. */
  small: (res: string): string => RemoveLoadUtils.getSmallMapUrl(res),
  tile: (res: string, name: string): string => RemoveLoadUtils.getImgUrl(`map/${res}/${name}`, '.jpg'),
}
