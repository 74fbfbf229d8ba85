import { vi } from 'vitest'

// Much of the page is there once: each file of tests begins with a new one.
vi.resetModules()
