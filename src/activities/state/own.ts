/** What stands for everything that an activity with books of its own has waiting, where others name a reward. */
export const OWN = 'own'
