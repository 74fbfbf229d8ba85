/** Whether an address belongs to the game. Browser extensions and translators add scripts and styles of their own. */
export const isOwnFile = (url: string): boolean => new URL(url, location.href).origin === location.origin
