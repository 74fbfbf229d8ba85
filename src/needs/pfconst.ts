// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

/** The place of the bundles, and the values that decide about their version. */
export interface BundleSource {
  url: string
  /** Empty if the platform has no bundle of models, as in browsers. */
  modelUrl: string
  /** The data version that the page asks for; empty for the newest one. */
  fixedVersion: string
  /** The position of the chosen server in the list; -1 before the choice. */
  svrIndex: number
  /** The version of the chosen server, if the list of versions could be loaded. */
  backVersion?: number
}

/** The settings of the running edition. */
export const pfconst = need('platform', {
  /** The id of the edition. */
  pid: (): string => '',
  /** The data of the login; `os` is the name of the operating system. */
  login: () => ({
    accountId: '',
    code: '',
    serverId: '',
    pid: '',
    channel: '',
    svrIndex: -1,
    ip: '',
    os: '',
  }),
  /** The root of the edition's files. */
  cdnUrl: (): string => '/res/',
  /** The place of the bundles, and the values that decide about their version. */
  bundles: (): BundleSource => ({ url: '/res', modelUrl: '', fixedVersion: '', svrIndex: -1 }),
})
