// Types of the virtual modules that the build generates from the files it finds (scripts/finder.ts).

declare module 'virtual:prefabs' {
  import type { Source } from './engine/page/prefabs'

  /** The files of each window or part, by its name. */
  const sources: Record<string, Source>
  export default sources
}

declare module 'virtual:features' {
  import type { Feature } from './core/feature'

  /** The rooms that have features, lowest first. */
  const rooms: [room: string, load: () => Promise<{ default: Feature[] }>][]
  export default rooms
}

declare module 'virtual:needs' {
  /** The slots of `src/needs/`, by the names of their files. */
  const slots: Readonly<Record<string, object>>
  export default slots
}
