// The collection (收藏): shows a red dot when a piece can be handed in.
import { feature } from '../../core/feature'
import { PfManger } from '../../platform/channel/PfManger'
import { ItemIndex } from '../things/ItemConst'
import { checkCollectQuality, suitsOf } from './collecting'

const canCollect = (container: number) => (): boolean => suitsOf(container).some(checkCollectQuality)

export default feature({
  redDots: {
    shoucang_shengqi: {
      isDue: canCollect(ItemIndex.shengqi),
      bag: true,
      // the Drovan edition has no hint here
      hints: { so_shoucangshengqi: () => !PfManger.isDrovan },
    },
    shoucang_pangufu: { isDue: canCollect(ItemIndex.pangufu), bag: true, hint: 'so_shoucangpangu' },
  },
})
