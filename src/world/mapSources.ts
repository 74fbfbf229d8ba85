import { RemoveLoadUtils } from '../core/RemoveLoadUtils'
import { assets, type Bundle } from '../engine/assets'

let bundle: Promise<Bundle> | null = null

/** Where the parts of a map are loaded from. */
export const mapSources = {
  /** The map's data file. */
  async data(res: string): Promise<Uint8Array> {
    bundle ??= assets.bundle(`${RemoveLoadUtils.root}BundleData`)
    return (await bundle).bytes(`mapdata/${res}`)
  },
  /** A blurred whole: what shows where tiles are still on their way. */
  small: (res: string): string => RemoveLoadUtils.getSmallMapUrl(res),
  tile: (res: string, name: string): string => RemoveLoadUtils.getImgUrl(`map/${res}/${name}`, '.jpg'),
}
