// Calls that the room `platform` fills in; see `src/engine/needs.ts`.
import { need } from '../engine/needs'

export interface BundleSource {
  url: string
  /** Empty where the platform has no bundle of models, as in browsers. */
  modelUrl: string
  /** A data version that the page asks for; empty for the newest. */
  fixedVersion: string
  svrIndex: number
  /** The version that the chosen server runs with, where the list of versions could be fetched. */
  backVersion?: number
}

export const pfconst = need('platform', {
  /** The id of the running edition. */
  pid: (): string => '',
  /** What the login layer knows; `os` is the name of the system the client runs on. */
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
  /** The root of the edition's remote files. */
  cdnUrl: (): string => '/res/',
  /** Where the bundles are, and what decides about their version. */
  bundles: (): BundleSource => ({ url: '/res', modelUrl: '', fixedVersion: '', svrIndex: -1 }),
})
