import { LOCAL_CONST } from '../../config/enums'
import { ownStorage, storage } from '../../engine/storage'
import { Pfconst } from './Pfconst'

/** The two platform values that are stored in the browser, and the root address of remote files. */
export class PfUtils {
  /** The account of the last test login. */
  static get accountId(): string {
    return ownStorage.get(LOCAL_CONST.ACCOUNT_ID) ?? ''
  }
  static set accountId(id: string) {
    ownStorage.set(LOCAL_CONST.ACCOUNT_ID, id)
  }

  /** Whether the player has accepted the user agreement. */
  static get bAgreeXieYi(): boolean {
    return storage.get(LOCAL_CONST.AGREE_XIE_YI) === '1'
  }
  static set bAgreeXieYi(agreed: boolean) {
    storage.set(LOCAL_CONST.AGREE_XIE_YI, agreed ? '1' : '0')
  }

  static get cdnUrl(): string {
    return Pfconst.cndUrl
  }
  static set cdnUrl(root: string) {
    Pfconst.cndUrl = root
  }
}
