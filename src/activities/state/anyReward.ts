/** The id that the server sends in place of a reward's id when a page has something to claim that isn't a row. */
export const ANY_REWARD = 'own'
