/** The folders of remote images, by what they show. */
export const IMG_URL_TYPE = {
  /** For names that include their folder. */
  DEFAULT: '',
  ICON_NAME: 'nameicon/',
  KFHUIMG_NAME: 'activityimg/',
  SKILL_ICON: 'skillicon/',
  HEAD_ICON: 'headicon/',
  ACTIVE_ICON: 'activityicon/',
  TUJIAN_IMG: 'tujian/',
  GUIDE_IMG: 'guide/',
  BANGHUI_IMG: 'family/',
  BAOJIAN_IMG: 'baojian/',
  BIG_BG: 'bigbg/',
} as const
export type IMG_URL_TYPE = (typeof IMG_URL_TYPE)[keyof typeof IMG_URL_TYPE]

/** Builds the addresses of remote images. */
export class RemoveLoadUtils {
  /** The address of the folder with all remote images, with a slash at its end. */
  static root = '/res/'

  /** The address of a remote image. `kind` is its folder. */
  static getImgUrl(name: string | number, extension = '', kind: IMG_URL_TYPE = IMG_URL_TYPE.DEFAULT): string {
    return `${RemoveLoadUtils.root}${kind}${name}${extension}`
  }
  /** The small picture of a map, by the map's resource id. */
  static getSmallMapUrl(resId: string | number): string {
    return `${RemoveLoadUtils.root}map/${resId}/small.jpg`
  }
}
