/** Without what is easily taken for something else: i, l, o, 0 and 1. */
const characterSets = { l: 'abcdefghjkmnpqrstuvwxyz', u: 'ABCDEFGHJKMNPQRSTUVWXYZ', d: '23456789', s: '!@#$%*?' }

function randomBelow(limit: number): number {
  const [value = 0] = crypto.getRandomValues(new Uint32Array(1))
  // What is left over at the top of the range would favour the first indexes.
  return value < 2 ** 32 - (2 ** 32 % limit) ? value % limit : randomBelow(limit)
}

const pickFrom = (characters: string) => characters.charAt(randomBelow(characters.length))

/** A random password with at least one character of each set that `availableSets` names: lower case, upper case, digits, special. */
export function generatePassword(length = 8, availableSets = 'luds'): string {
  const sets = Object.entries(characterSets).filter(([letter]) => availableSets.includes(letter)).map(([, set]) => set)
  if (sets.length === 0) throw new Error('No character sets selected')

  const characters = sets.map(pickFrom)
  while (characters.length < length) characters.push(pickFrom(sets.join('')))
  for (let last = characters.length - 1; last > 0; last--) {
    const other = randomBelow(last + 1)
    ;[characters[last], characters[other]] = [characters[other] ?? '', characters[last] ?? '']
  }
  return characters.join('')
}
