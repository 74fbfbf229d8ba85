import { LOCAL_CONST } from '../../config/enums'
import { assets } from '../../engine/assets'
import { storage } from '../../engine/storage'
import { nativeManager } from '../../needs/nativeManager'
import type { BundleSource } from '../../needs/pfconst'
import { pfconst } from '../../needs/pfconst'

/** Reads the server's version file. It must not come from a cache, because it decides whether caches may be used. */
async function versionFile(root: string): Promise<string[]> {
  return (await assets.text(`${root}/bunderver.ver?v=${Math.random()}`)).trim().split(',')
}

/**
 * The version of the data to load. A phone keeps its last version until the server's `backVersion` changes. If the file
 * lists several versions, the first one applies to everybody.
 */
export async function dataVersion(source: BundleSource): Promise<string> {
  if (source.fixedVersion) return source.fixedVersion
  const isPhone = nativeManager.isNativeAndroid() || nativeManager.isNativeIos()
  const channel = pfconst.pid()
  const key = channel + source.svrIndex + LOCAL_CONST.BUNDLE_VERSION
  const backVersion = isPhone ? String(source.backVersion ?? 1) : ''

  const file = await versionFile(source.url)
  let version = file[0] ?? ''
  if (file.length === 1) {
    // nothing in the game writes this entry; where it is set, it replaces the server's version
    version = storage.get(`excelVer${source.svrIndex}${channel}`) ?? version
    // an entry with more than two parts wasn't written by this function
    const [lastBack, last, ...furtherParts] = (isPhone && storage.get(key)?.split(',')) || []
    if (last !== undefined && !furtherParts.length && lastBack === backVersion) version = last
  }
  // test editions always load the server's version
  if (!channel.includes('test')) storage.set(key, `${backVersion},${version}`)
  return version
}

/** The version of the models to load. */
export async function modelVersion(source: BundleSource): Promise<string> {
  return source.fixedVersion ? '' : ((await versionFile(source.modelUrl))[0] ?? '')
}
