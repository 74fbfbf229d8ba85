import { vi } from 'vitest'

// Makes each test file load its own modules, because many of them are singletons of the page.
vi.resetModules()
