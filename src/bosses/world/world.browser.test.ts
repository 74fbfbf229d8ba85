import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { GameAPI } from '../../core/GameAPI'
import { MyLog } from '../../core/MyLog'
import { NetAPI } from '../../core/net/NetAPI'
import { TimeManager } from '../../core/TimeManager'
import { put } from '../../core/tables.fixture'
import { loop } from '../../engine/loop'
import { notes } from '../../engine/needs'
import { elementOf } from '../../engine/page/PageSkin'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { startScene } from '../../ui/panels/scene.fixture'
import UIManager from '../../ui/panels/UIManager'
import { SelfData } from '../../world/player/SelfData'
import type ChongZhiBossTrack from './ChongZhiBossTrackUI'
import type WorldBossRankPanel from './WorldBossRankPanelUI'
import type WorldBossTrack from './WorldBossTrackUI'

beforeEach(async () => {
  notes.write = () => {}
  vi.spyOn(MyLog, 'log').mockReturnValue()
  vi.spyOn(NetAPI, 'sendMsg').mockReturnValue(undefined as never)
  GameAPI.selfData = new SelfData()
  put('ItemCfg')
  put('ActiveCfg')
  put('LangCfg')
  put('MonsterCfg', { id: 'a', name: '甲', referPoints: [[3, 4]] }, { id: 'b', name: '乙' })
  await startScene()
})
afterEach(() => {
  scenes.end()
  TimeManager.destroyInstance()
  GameAPI.selfData = null
  vi.restoreAllMocks()
})
async function show<T>(path: string): Promise<T> {
  const node = (await prefabs.load(path)).make()
  UIManager.instance?.BottomUILayer.addChild(node)
  return node.getComponent('UIBase') as T
}

test('a message without a ranking updates only the player’s place, score and time', async () => {
  const panel = await show<WorldBossTrack>('track/WorldBossTrackUI')
  const receive = (damageList: Message<'GiantScore'>[], rank: number, time: number) =>
    EventUtils.instance.emit(EventType.WORLD_BOSS_INFO_CHANGE, { damageList, rank, damage: 7, time })
  receive([{ name: '甲', score: 9 }], 2, 9_000)
  receive([], 3, 75_000)
  expect(panel.ranking.data.length).toBe(1)
  expect(panel.txt_own_rank.text).toBe('3')
  expect(elementOf(panel.time.node).textContent).toBe('01:15')
})

test('the first three places have badges instead of numbers, and the last row is for all places below', async () => {
  const panel = await show<WorldBossRankPanel>('worldBoss/WorldBossRankPanelUI')
  const row = (minRank: number, maxRank = minRank) => ({ minRank, maxRank, itemList: [] })
  const allFrom = (minRank: number) => row(minRank, 0)
  const list = [row(1), row(2), row(3), row(4), allFrom(11)]
  EventUtils.instance.emit(EventType.WORLD_BOSS_RANK_INFO, { list })
  loop.step(0.02)
  const texts = [...elementOf(panel.node).querySelectorAll<HTMLElement>('[data-node=txt_rank]')]
  expect(texts.filter(text => !text.hidden).map(text => text.textContent)).toEqual(['第4名', '第11名后'])
})

test('the panel shows for each patron whether it has appeared, or the recharges towards it', async () => {
  const panel = await show<ChongZhiBossTrack>('track/ChongZhiBossTrackUI')
  /** The kind of the count towards boss B. */
  const FOR_B = 3
  const countList = [{ kind: FOR_B, now: 2, needed: 5 }]
  const state = { bossAId: 'a', bossBId: 'b', bossAAlive: true, bossBAlive: false, countList }
  EventUtils.instance.emit(ProtoId.S_117, 0, state)
  const text = ({ txtState, button }: ChongZhiBossTrack['a']) => [
    elementOf(txtState.node).textContent,
    button.node.active,
  ]
  expect(text(panel.a)).toEqual(['已出现', true])
  expect(text(panel.b)).toEqual(['未出现 (2/5)', false])
  // the message has no count of the recharges towards both
  expect(panel.txt_count.text).toBe('0/0')
})
