import type { AccountRecord, StoredCard } from '@/stores/accountRecord'

/** The card's place in the account's list: every request names the card by it, and a deletion moves the others up. */
export interface IndexedCard {
  index: number
  card: StoredCard
}

export const cardsOf = ({ ccs }: Pick<AccountRecord, 'ccs'>): IndexedCard[] =>
  Object.entries(ccs).map(([index, card]) => ({ index: Number(index), card }))

type CardName = Pick<StoredCard, 'cc' | 'cc_exp'>

/** Without a number it is no card. */
export const isSameCard = (a: CardName, b: CardName): boolean => a.cc !== '' && a.cc === b.cc && a.cc_exp === b.cc_exp

export const findCard = (cards: IndexedCard[], wanted: CardName): number | null =>
  cards.find(({ card }) => isSameCard(card, wanted))?.index ?? null

/**
 * The place of a card in another, perhaps newer, list. Of two that look alike, it is the one that has kept its place. With a new
 * expiry date it is still the same card, unless others share its number.
 */
export function placeOf(cards: IndexedCard[], { index, card }: IndexedCard): number | null {
  const namesakes = cards.filter(({ card: { cc } }) => cc !== '' && cc === card.cc)
  const alike = namesakes.filter((other) => other.card.cc_exp === card.cc_exp)
  const only = namesakes.length === 1 ? namesakes[0] : undefined
  return (alike.find((other) => other.index === index) ?? alike[0] ?? only)?.index ?? null
}

/** The portal writes a "no" in many ways. */
const isNo = (flag: unknown) => ['no', 'false', '0', ''].includes(String(flag ?? ''))

/** Only a verified card can pay. */
export const isVerified = ({ verified_cc, verified }: StoredCard): boolean => verified_cc !== 'no' && !isNo(verified)

/** A card pays until the end of the month that it names. */
export function isExpired({ cc_exp }: Pick<StoredCard, 'cc_exp'>, today = new Date()): boolean {
  const [month = NaN, year = NaN] = cc_exp.split('/').map(Number)
  return new Date(year < 100 ? 2000 + year : year, month) <= today
}

/** Whether the portal has made the two charges that verify the card, and waits for their amounts. */
export const isCharged = ({ verify_charged }: StoredCard): boolean => !isNo(verify_charged)
