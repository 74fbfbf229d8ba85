// Items for emergencies: an elixir and two talismans. Bosses drop them, and the shop sells them.
import type { Drop } from '../../src/world/tables'

/** The elixir, which restores this share of life and magic at once. */
export const ELIXIR = { id: '290005', part: 0.4 }

interface Talisman {
  id: string
  buff: string
  /** Duration in ms, and ms until the next one can be used. */
  time: number
  cooldown: number
}
/** The talisman that hides its user from monsters until he strikes. */
export const WHIRL: Talisman = { id: '290401', buff: 'YuFengFu', time: 8_000, cooldown: 60_000 }
/** The talisman that reduces damage by the share `shield`. */
export const GUARD: Talisman & { shield: number } = {
  id: '210005',
  buff: 'JinGangFu',
  time: 8_000,
  cooldown: 60_000,
  shield: 0.4,
}

/** The level from which on the items are found and sold. */
export const HANDY_FROM = 30
/** The items for emergencies that a boss of a level drops. */
export const handyAt = (level: number): Drop[] =>
  level < HANDY_FROM
    ? []
    : [
        [ELIXIR.id, 40, 2],
        [WHIRL.id, 20],
        [GUARD.id, 20],
      ]
