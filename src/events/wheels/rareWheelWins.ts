/** The player's prizes from the wheel of rare prizes since the login, newest first. */
export const rareWheelWins = {
  log: [] as readonly number[],
  add(prize: number): void {
    rareWheelWins.log = [prize, ...rareWheelWins.log]
  },
  clear(): void {
    rareWheelWins.log = []
  },
}
