import { expect, onTestFinished, test, vi } from 'vitest'
import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { EventUtils } from '../../core/EventUtils'
import { setPlayer } from '../../core/tables.fixture'
import { elementOf } from '../../engine/page/PageSkin'
import { prefabs } from '../../engine/page/prefabs'
import { scenes } from '../../engine/page/scenes'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { startScene } from '../../ui/panels/scene.fixture'
import UIManager from '../../ui/panels/UIManager'
import { prefabOf } from '../../ui/panels/windows'
import LiudaolunhuiTrack from './LiudaolunhuiTrackUI'

test('a folded list of titles stays folded on the top floor', async () => {
  onTestFinished(() => {
    scenes.end()
    vi.restoreAllMocks()
  })
  setPlayer({})
  await startScene()
  const node = (await prefabs.load(prefabOf(PANEL_ID.LiudaolunhuiTrack) ?? '')).make()
  UIManager.instance?.node.addChild(node)
  const track = node.getComponent(LiudaolunhuiTrack)
  if (!track) throw new Error('no track')
  /** The server's state of a floor; its `type` is 1 on the top one. */
  const enterFloor = (type: number) =>
    EventUtils.instance.emit(ProtoId.S_126, 0, {
      type,
      titleList: [],
    } as unknown as Message<'SixTowerPanelResp'>)
  enterFloor(0)
  expect(track.titles.node.active).toBe(false)
  enterFloor(1)
  expect(track.titles.node.active).toBe(true)
  elementOf(track.btn_list.node).click()
  enterFloor(1)
  expect(track.titles.node.active).toBe(false)
})
