import { assets, type Bundle } from '../engine/assets'

let bundle: Promise<Bundle> | null = null

/** Where the parts of a map are loaded from. */
export const mapSources = {
  root: 'res',
  /** The map's data file. */
  async data(res: string): Promise<Uint8Array> {
    bundle ??= assets.bundle(`${this.root}/BundleData`)
    return (await bundle).bytes(`mapdata/${res}`)
  },
  /** A blurred whole: the world map, and what shows where tiles are still on their way. */
  small(res: string): string {
    return `${this.root}/map/${res}/small.jpg`
  },
  tile(res: string, name: string): string {
    return `${this.root}/map/${res}/${name}.jpg`
  },
}
