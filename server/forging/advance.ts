// Worn pieces become better ones, with some luck.
import { table } from '../../content/tables'
import { ProtoId } from '../../protocol/ids'
import { isOpenTo } from '../../src/forging/compose/rules'
import { shareIn } from '../../src/forging/shares'
import { itemAt, needRoomFor, type Share } from '../base/goods/bag'
import { charge, needCoins } from '../base/goods/price'
import { Refusal } from '../base/Refusal'
import { feature } from '../feature'
import { needSystem } from '../world/rules'
import { gather, slotsOf, spendAll, standing, turnInto } from './compose'

const DIVINE_STONE = '100000'

export default feature({
  requests: {
    [ProtoId.C_554](player, { targetId, count, place: wanted }) {
      needSystem(player, 'so_zbjinjie')
      const who = standing(player)
      const steps = table('JinJieCfg').filter(row => row.taregtEquip === targetId && isOpenTo(row, who))
      const wears = ({ weidu, place, needEquips }: (typeof steps)[number]) =>
        itemAt(player, weidu, place)?.id === shareIn(needEquips)[0]
      // pieces that are worn in pairs have a row for each hand
      const step = steps.find(({ place }) => place === wanted) ?? steps.find(wears) ?? steps[0]
      if (!step || count !== 1) throw new Refusal('e_param')

      const { weidu, place, needEquips, needItems, money, consumeItem = 0, success } = step
      const [piece, pieces] = shareIn(needEquips)
      const worn = wears(step) ? itemAt(player, weidu, place) : undefined
      const spare = gather(player, [[piece, pieces - (worn ? 1 : 0)]])
      const used = worn ? [...spare, [worn, 1] as const] : spare
      const things: Share[] = [shareIn(needItems)]
      if (!money && consumeItem) things.push([DIVINE_STONE, consumeItem])
      const materials = gather(player, things)
      needCoins(player, money)
      needRoomFor(player, [[targetId, 1]], slotsOf(used))

      if (!(player.game.settings.random() < success)) {
        // one piece, a spare one if there is any, and nothing else
        spendAll(
          player,
          used.slice(0, 1).map(([item]) => [item, 1] as const),
        )
        return { isWon: 0 }
      }
      charge(player, { coins: money })
      spendAll(player, materials)
      turnInto(player, used, targetId, 1)
      return { isWon: 1 }
    },
  },
})
