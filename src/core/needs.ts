// What the utilities and the start of the game ask of the rooms above. Each slot bears the name of the class
// that fills it, each call the name of its operation.
import { need } from '../engine/needs'

// ---- platform ----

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

export const nativeManager = need('platform', {
  isNativeAndroid: (): boolean => false,
  isNativeIos: (): boolean => false,
  exec: (_command: { func: string }): void => {},
  /** Puts a text on the device's clipboard; false where there is no shell that could. */
  copyText: (_text: string): boolean => false,
})
/** Sends a caught failure to the error collector. */
export const bmobUtils = need('platform', { reportError: (_error: unknown): void => {} })
export const pfconst = need('platform', {
  /** The id of the running edition. */
  pid: (): string => '',
  /** The root of the edition's remote files. */
  cdnUrl: (): string => '/res/',
  /** Where the bundles are, and what decides about their version. */
  bundles: (): BundleSource => ({ url: '/res', modelUrl: '', fixedVersion: '', svrIndex: -1 }),
})

// ---- world ----

/** Takes the packed looks of figures; `kind` is a `ModelType`. */
export const binManager = need('world', {
  loadBinConfig: (_kind: number, _bytes: Uint8Array): void => {},
  loadActionOrder: (_bytes: Uint8Array): void => {},
})

// ---- items ----

/** Containers are named by their `ItemIndex` member, or by the number that a design table holds. */
export type Container = number | 'equip' | 'doulihudun' | 'vereDiSSEquip'

export const itemManager = need('items', {
  getItemRichName: (id: string, _asLink?: boolean, _byOwnership?: boolean): string => id,
  getShenZhuangRichName: (id: string, _realId: string, _playerId: string, _asLink?: boolean): string => id,
  /** The config id of what lies in that slot; empty for an empty slot. */
  idInSlot: (_container: Container, _slot: number): string => '',
  /** The first such item of the bag. */
  getItemInfoById: (_id: string): { readonly lastTime?: string } | undefined => undefined,
})

// ---- activities, social ----

export const activeManager = need('activities', {
  activeIsOpen: (_id: string): boolean => false,
  /** The investments that run; `strValue2` is an end time in ms. */
  smtouziIsShow: (): readonly { readonly strValue2: string }[] | undefined => undefined,
})
export const familyManager = need('social', {
  /** The own guild's level; nothing without a guild. */
  level: (): number | undefined => undefined,
})
