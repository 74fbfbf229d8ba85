/** Extensions, and browsers that translate the page, put scripts and styles of their own there. */
export const isOwnFile = (url: string): boolean => new URL(url, location.href).origin === location.origin
