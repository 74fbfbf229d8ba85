import { ProtoId } from '../../protocol/ids'
import { EventProxy } from '../core/EventProxy'
import { EventType } from '../core/EventType'
import { NetAPI } from '../core/NetAPI'
import { clientInit, clientReady, initManager, sceneEnd } from '../core/needs.start'
import { Component } from '../engine/Component'
import { guard } from '../engine/faults'

/** One manager that fails to start must not keep the others from it. */
function run(steps: Record<string, () => void>): void {
  for (const step of Object.values(steps)) guard(step)
}

/** Starts the managers of all rooms in their order, and ends them with the scene. */
export class InitGameManager extends Component {
  static override readonly className: string = 'InitGameManager'

  override onLoad(): void {
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.INIT_MANAGER, () => run(initManager))
    events.addEvent(EventType.CLIENT_INIT_OVER, () => {
      run(clientInit)
      for (const id of [ProtoId.C_5, ProtoId.C_6, ProtoId.C_653, ProtoId.C_522, ProtoId.C_877])
        NetAPI.sendMsg(id)
      run(clientReady)
    })
  }

  override onDestroy(): void {
    run(sceneEnd)
  }
}
