/** Capitalises the first letter of a text, and no other word's: see `ucwords` for those. */
export const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)
