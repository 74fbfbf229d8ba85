import { afterEach, beforeEach, vi } from 'vitest'
import { useGameTables } from '../../../content/tables.fixture'
import { ATT } from '../../config/ATT'
import { type UserConst, userDefaults } from '../../config/UserConst'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { TimeManager } from '../../core/TimeManager'
import { write } from '../figures/bags'
import type { Character } from '../figures/Character'
import { CritterType } from '../figures/CritterConst'
import { CritterManager } from '../figures/CritterManager'
import { SelfData } from '../player/SelfData'
import { MapManager } from './MapManager'

/** What the world has told: events with what they carry, and requests by their number with their body. */
export let told: unknown[][] = []
/** The events and requests of these names, in order. */
export const toldOf = (...names: (string | number)[]) =>
  told.filter(([name]) => names.includes(name as string))

/** Gives a test the design tables, a player of level 100 at 60, 66 in the city, and nobody else. */
export function useWorld(): void {
  beforeEach(() => {
    useGameTables()
    vi.spyOn(console, 'log').mockReturnValue()
    vi.spyOn(console, 'info').mockReturnValue()
    const self = new SelfData()
    Object.assign(self, { id: 'me', serverId: '1', level: 100, curMapId: 'm1011' })
    self.setFullName('s1.我')
    write(self.critterData, {
      [ATT.net_type]: CritterType.SELF,
      [ATT.net_chrId]: 'me',
      [ATT.net_x]: 60,
      [ATT.net_y]: 66,
    })
    GameAPI.selfData = self
    GameAPI.self = CritterManager.instance.addCritter<Character>('me', self.critterData)

    told = []
    const { emit } = EventUtils.instance
    vi.spyOn(EventUtils.instance, 'emit').mockImplementation((name, ...args) => {
      told.push([name, ...args])
      emit.call(EventUtils.instance, name, ...args)
    })
    vi.spyOn(NetAPI, 'sendMsg').mockImplementation((id, body) => void told.push([id, body]))
  })
  afterEach(() => {
    MapManager.destroyInstance()
    CritterManager.destoryInstance()
    TimeManager.destroyInstance()
    GameAPI.selfData = null
    for (const [key, value] of Object.entries(userDefaults)) UserConfigManager.userConfig.set(key, value)
    vi.restoreAllMocks()
  })
}

export const choose = (key: keyof typeof UserConst, value: unknown): void =>
  UserConfigManager.setConfig(key, value)
