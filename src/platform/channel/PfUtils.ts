import { ownStorage, storage } from '../../engine/storage'
import { Pfconst } from './Pfconst'

/** The two platform values that survive a restart, and a second name for the resource root. */
export class PfUtils {
  /** The account of the last test login. */
  static get accountId(): string {
    return ownStorage.get('lastAccount') ?? ''
  }
  static set accountId(id: string) {
    ownStorage.set('lastAccount', id)
  }

  /** The player has accepted the user agreement. */
  static get bAgreeXieYi(): boolean {
    return storage.get('AGREE_XIE_YI') === '1'
  }
  static set bAgreeXieYi(agreed: boolean) {
    storage.set('AGREE_XIE_YI', agreed ? '1' : '0')
  }

  static get cdnUrl(): string {
    return Pfconst.cndUrl
  }
  static set cdnUrl(root: string) {
    Pfconst.cndUrl = root
  }
}
