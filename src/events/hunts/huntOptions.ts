// The checkboxes of the treasure hunts, whose state lasts until the player leaves the world.
const defaults = () => ({
  /** Show the prizes after each draw. */
  showsBoxPrizes: true,
  showsTreasurePrizes: true,
  /** Buy missing tokens for the treasure. */
  buysTokens: false,
})
export const huntOptions = defaults()
export const resetHuntOptions = (): void => void Object.assign(huntOptions, defaults())
