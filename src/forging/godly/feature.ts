// The workshops for divine gear (神装): their red dots and hints.
import { feature } from '../../core/feature'
import { TishengManager } from '../../hud/hints/TishengManager'
import type { RedDot } from '../../hud/redpoints/RedDot'
import type { Choice } from './choices'
import { GodEquipManager } from './GodEquipManager'
import { hasWork, Work, whereDue } from './workshops'

declare module '../../core/events' {
  interface Events {
    /** The player chose a blueprint or an additional material in the small window; `data` is null for none. */
    GODEQUIP_SELECT: [choice: { type: Choice; data: unknown }]
  }
}

/** The red dot for one kind of work. Its hint leads to the workshop and the page for it. */
const dot = (work: Work, hint: string): RedDot => ({
  bag: true,
  // all other work costs materials only
  ...(work === Work.MAKE && { money: true }),
  isDue() {
    const index = whereDue(work)
    const panelParams = () => `tab=${GodEquipManager.getNpcIdByMapIndex(index)}&tab2=${work}`
    TishengManager.showTisheng(hint, index > 0, index ? ['open', 'GodPanel', panelParams()] : null)
    return index > 0
  },
})
/** The red dot of a workshop's tab. */
const workshopDot = (index: number): RedDot => ({
  bag: true,
  money: true,
  isDue: () => hasWork(index),
})

export default feature({
  redDots: {
    shenzhuangdaozao: dot(Work.MAKE, 'so_shenzhuangdazao'),
    shenzhuangjianding: dot(Work.APPRAISE, 'so_shenzhuangjianding'),
    shenzhuangdakong: dot(Work.DRILL, 'so_shenzhuangdakong'),
    shenzhuangxiangqian: dot(Work.SET_GEM, 'so_shenzhuangxiangqian'),
    shenzhuangTab1: workshopDot(1),
    shenzhuangTab2: workshopDot(2),
    shenzhuangTab3: workshopDot(3),
    shenzhuangTab4: workshopDot(4),
    shenzhuangTab5: workshopDot(5),
    shenzhuangTab6: workshopDot(6),
    shenzhuangTab7: workshopDot(7),
    shenzhuangTab8: workshopDot(8),
  },
})
