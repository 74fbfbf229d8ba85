import { afterAll, beforeAll } from 'vitest'
import type { Feature } from './feature'
import { features } from './features'

/** The features are there for the tests of this file. */
export function useFeatures(...list: Feature[]): void {
  beforeAll(() => features.add(...list))
  afterAll(() => features.reset())
}
