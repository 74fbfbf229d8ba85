/**
 * Who has no line stays in the world for this many ms, however the line ended: a page that is loaded anew closes it as one
 * does that is closed for good. Whoever isn't back by then has left.
 */
export const PATIENCE = 60_000
