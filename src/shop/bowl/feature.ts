// The treasure bowl (聚宝盆), from which players claim charms several times a day.
import { ProtoId } from '../../../protocol/ids'
import { feature } from '../../core/feature'
import { fill } from '../../engine/needs'
import { juBaoPenManager } from '../../needs/juBaoPenManager'
import { JuBaoPenManager } from './JuBaoPenManager'

declare module '../../core/events' {
  interface Events {
    REFRESH_JUBAOPEN_INFO: []
  }
}

export default feature({
  fills: [fill(juBaoPenManager, () => JuBaoPenManager.instance)],
  messages: { [ProtoId.S_329]: bowl => JuBaoPenManager.instance.setJubaoData(bowl) },
  redDots: { jubaopen: { isDue: () => JuBaoPenManager.instance.getIsRed() } },
  prepared: ({ juBaoData }) => JuBaoPenManager.instance.begin(juBaoData),
  ended: () => JuBaoPenManager.destroyInstance(),
})
