import { expect, onTestFinished, test, vi } from 'vitest'

test('keeps values in memory that a full storage refuses', async () => {
  const kept = new Map([['name', 'old']])
  let isFull = true
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem(key: string, value: string) {
      if (isFull) throw new Error('full')
      kept.set(key, value)
    },
    removeItem: (key: string) => kept.delete(key),
  })
  vi.resetModules()
  const { storage } = await import('./storage')
  storage.set('name', 'new')
  expect(storage.get('name')).toBe('new')
  expect(kept.get('name')).toBe('old')
  isFull = false
  storage.set('name', 'newer')
  expect(storage.get('name')).toBe('newer')
  expect(kept.get('name')).toBe('newer')
  storage.remove('name')
  expect(storage.get('name')).toBeNull()
})

test('keeps all values in memory if cookies are forbidden', async () => {
  const former = Object.getOwnPropertyDescriptor(globalThis, 'localStorage')
  const get = () => {
    throw new Error('forbidden')
  }
  Object.defineProperty(globalThis, 'localStorage', { get, configurable: true })
  onTestFinished(() => {
    if (former) Object.defineProperty(globalThis, 'localStorage', former)
    else Reflect.deleteProperty(globalThis, 'localStorage')
  })
  vi.resetModules()
  const { storage } = await import('./storage')
  storage.set('name', 'new')
  expect(storage.get('name')).toBe('new')
  storage.remove('name')
  expect(storage.get('name')).toBeNull()
})
