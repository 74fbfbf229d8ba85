/** The pattern that whoever has cleared the whole tower bears: the thing that stands for it, and the state that it is. */
export const PATTERN = { item: '510408', buff: 'TTW_jineng' } as const
