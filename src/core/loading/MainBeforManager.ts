/** The stages of the game's start that loaders and screens wait for. */
export const BeforLoadKey = {
  loaderInit: 'loaderInit',
  socketConnect: 'socketConnect',
  loginGetRole: 'loginGetRole',
  loaderBundle: 'loaderBundle',
  loaderEffect: 'loaderEffect',
  loaderName: 'loaderName',
  loaderConfig: 'loaderConfig',
  loaderBin: 'loaderBin',
  loaderShader: 'loaderShader',
  loaderPool: 'loaderPool',
} as const

export type BeforLoadKey = (typeof BeforLoadKey)[keyof typeof BeforLoadKey]

/** Remembers which stages of the start are done, for the whole run and all scenes. */
export class MainBeforManager {
  static readonly loadStatusMap = new Map<BeforLoadKey, boolean>()

  /** Marks a stage as done, or as not done. */
  static setKey(stage: BeforLoadKey, done = true): void {
    MainBeforManager.loadStatusMap.set(stage, done)
  }
  /** Whether a stage is done. */
  static getKey(stage: BeforLoadKey): boolean | undefined {
    return MainBeforManager.loadStatusMap.get(stage)
  }
  /** Removes the mark of a completed stage. A stage marked as not done stays so. */
  static delKey(stage: BeforLoadKey): void {
    if (MainBeforManager.loadStatusMap.get(stage)) MainBeforManager.loadStatusMap.delete(stage)
  }
}
