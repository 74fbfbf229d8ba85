/**
 * The order in which the pictures of the map are loaded, which is what a player on a slow connection sees of it. The
 * lowest numbers come first, and those below 0 don't even wait for the buttons of the main screen. For the ground and for
 * all figures but the player's own, their distance from the middle is added in pixels: it is below 1,000 on most screens.
 */
export const loadOrder = {
  /** Figures in a window, which the player has opened to look at them. */
  windows: -3_000,
  /** The player's own figure. */
  self: -700,
  /** The ground, and monsters and townspeople as they stand. The nearest of them come before the buttons. */
  sight: -600,
  /** The maps behind the gates. */
  neighbours: 3_000,
  effects: 5_000,
  /** Other players and everybody's companions, of whom a small picture is enough for a while. */
  company: 6_000,
  /** Gates and music. */
  scenery: 8_000,
  /** Music for the next visit. */
  nextVisit: 20_000,

  // these are added to the ones above

  /** How a figure walks. The player's own comes right after the buttons, and that of monsters nearby before the far ground. */
  walking: 700,
  /** All else that a figure does. */
  acting: 4_000,
  /** Weapons and wings, without which a figure can be seen already. The player's own come with him. */
  weapon: 2_000,
  wing: 4_000,
}
