import { LOCAL_CONST } from '../../config/enums'
import { assets } from '../../engine/assets'
import { storage } from '../../engine/storage'
import { nativeManager } from '../../needs/nativeManager'
import type { BundleSource } from '../../needs/pfconst'
import { pfconst } from '../../needs/pfconst'

/** Past every cache: the file is there to tell whether caches may be used. */
async function versionFile(root: string): Promise<string[]> {
  return (await assets.text(`${root}/bunderver.ver?v=${Math.random()}`)).trim().split(',')
}

/**
 * Which version of the data to load. A phone stays with the version that it loaded before while the server stays
 * with its own; a file of several versions names the one that everybody must have.
 */
export async function dataVersion(source: BundleSource): Promise<string> {
  if (source.fixedVersion) return source.fixedVersion
  const isPhone = nativeManager.isNativeAndroid() || nativeManager.isNativeIos()
  const pid = pfconst.pid()
  const key = pid + source.svrIndex + LOCAL_CONST.BUNDLE_VERSION
  const back = isPhone ? String(source.backVersion ?? 1) : ''

  const file = await versionFile(source.url)
  let version = file[0] ?? ''
  if (file.length === 1) {
    version = storage.get(`excelVer${source.svrIndex}${pid}`) ?? version
    const [lastBack, last, ...more] = (isPhone && storage.get(key)?.split(',')) || []
    if (last !== undefined && !more.length && lastBack === back) version = last
  }
  if (!pid.includes('test')) storage.set(key, `${back},${version}`)
  return version
}

export async function modelVersion(source: BundleSource): Promise<string> {
  return source.fixedVersion ? '' : ((await versionFile(source.modelUrl))[0] ?? '')
}
