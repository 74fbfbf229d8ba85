// Halo (光环) and footprints (足迹). Their levels are attributes of the figure, so that other players see them.
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { DataAPI } from '../../core/DataAPI'
import type { Events } from '../../core/events'
import { GameAPI } from '../../core/GameAPI'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import type { GuangHuanRow, ZujiRow } from '../../world/tables'
import type { Rung, Standing } from './LookLadder'

declare module '../../core/events' {
  interface Events {
    /** The footprints have gained a star. */
    ZUJI_UPLV: []
    /** The player has chosen the footprints of another tier. */
    ZUJI_HUANHUA: []
    /** The halo has gained a star. */
    GUANGHUAN_LV_UP: []
    /** The player has chosen the halo of another tier. */
    GUANGHUAN_HUANHUA: []
  }
}

/** The halo or the footprints. */
export interface Aura {
  readonly table: 'ZujiCfg' | 'GuangHuanCfg'
  /** The attribute of the figure with the id of the visible effect. */
  readonly shown: ATT
  /** The attribute of the figure with the number of stars. */
  readonly level: ATT
  /** The attribute of the figure with the tier whose look is chosen. */
  readonly chosen: ATT
  /** The first row of a tier, with its name and look. */
  ofTier(tier: number): ZujiRow | GuangHuanRow | undefined
  /** Redraws the player's figure. */
  redraw(): void
  /** The events after a new star, and after the choice of a look. */
  readonly events: Readonly<Record<'step' | 'look', keyof Events>>
}

export const footprints: Aura = {
  table: 'ZujiCfg',
  shown: ATT.net_foot,
  level: ATT.net_zuJiLevel,
  chosen: ATT.net_zuJiHuanHuaRank,
  ofTier: DataAPI.getZujiByLevel,
  redraw: () => GameAPI.self?.updateModel(),
  events: { step: 'ZUJI_UPLV', look: 'ZUJI_HUANHUA' },
}
export const halo: Aura = {
  table: 'GuangHuanCfg',
  shown: ATT.net_guanghuan_res,
  level: ATT.net_guanghuan_lv_key,
  chosen: ATT.net_guanghuan_huanhua_type,
  ofTier: DataAPI.getGuangHuanLevel,
  redraw: () => GameAPI.self?.updateGuangHuan(),
  events: { step: 'GUANGHUAN_LV_UP', look: 'GUANGHUAN_HUANHUA' },
}

const rung = (row: ZujiRow | GuangHuanRow | undefined): Rung | undefined =>
  row && {
    tier: row.level,
    star: row.star,
    name: row.name,
    costs: row.needItem ?? [],
    gives: [row.magicids, row.magicpars],
  }

/** The player's star, and the next one. */
export function standing({ table, level }: Aura): Standing {
  const stars = GameAPI.numberOf(level)
  const next = DataManager.getData(table, stars + 1)
  const isOpen = next && ServerTimeUtils.getOpenServerDay() >= next.openSvrTime
  return {
    isAwake: stars > 0,
    now: rung(DataManager.getData(table, stars)),
    next: isOpen ? rung(next) : undefined,
  }
}
