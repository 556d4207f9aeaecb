/** The portal writes a "yes" as 1, as "1" or as true. */
export const isYes = (value: unknown): boolean => Number(value) === 1
