// The workshops for divine gear.
import { feature } from '../../core/feature'
import { TishengManager } from '../../hud/hints/TishengManager'
import type { RedDot } from '../../hud/redpoints/RedDot'
import { GodEquipManager } from './GodEquipManager'
import { type Deed, isDue, whereDue } from './workshops'

declare module '../../core/events' {
  interface Events {
    /** What was chosen in the window for blueprints (1) and for things that bring more stars (2). */
    GODEQUIP_SELECT: [choice: { type: number; data: unknown }]
  }
}

/** Its hint leads to the workshop where it can be done. */
const dot = (deed: Deed, hint: string): RedDot => ({
  bag: true,
  ...(deed === 0 && { money: true }),
  isDue() {
    const index = whereDue(deed)
    const way = () => `tab=${GodEquipManager.getNpcIdByMapIndex(index)}&tab2=${deed}`
    TishengManager.showTisheng(hint, index > 0, index ? ['open', 'GodPanel', way()] : null)
    return index > 0
  },
})
const ofShop = (index: number): RedDot => ({
  bag: true,
  money: true,
  isDue: () => isDue(0, index) || isDue(1, index),
})

export default feature({
  redDots: {
    shenzhuangdaozao: dot(0, 'so_shenzhuangdazao'),
    shenzhuangjianding: dot(1, 'so_shenzhuangjianding'),
    shenzhuangdakong: dot(2, 'so_shenzhuangdakong'),
    shenzhuangxiangqian: dot(3, 'so_shenzhuangxiangqian'),
    shenzhuangTab1: ofShop(1),
    shenzhuangTab2: ofShop(2),
    shenzhuangTab3: ofShop(3),
    shenzhuangTab4: ofShop(4),
    shenzhuangTab5: ofShop(5),
    shenzhuangTab6: ofShop(6),
    shenzhuangTab7: ofShop(7),
    shenzhuangTab8: ofShop(8),
  },
})
