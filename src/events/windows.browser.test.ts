import { testWindows } from '../ui/panels/windows.fixture'

testWindows('events')
