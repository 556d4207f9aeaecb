import { expect, test } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { cardShape } from '@/stores/accountRecord'
import { placeOf } from './storedCards'

const cardsOf = (...cards: string[]) => cards.map((text, index) => {
  const [cc, cc_exp] = text.split(' ')
  return { index, card: fieldsOf(cardShape, { cc, cc_exp }) }
})

test.each([
  { now: ['1111 04/2030', '4242 04/2030'], place: 1, why: 'it has kept its place' },
  { now: ['4242 04/2030', '4242 04/2030'], place: 1, why: 'of two alike, it is the one that has kept its place' },
  { now: ['4242 04/2030'], place: 0, why: 'another one was deleted' },
  { now: ['1111 04/2030', '0005 04/2030', '4242 05/2033'], place: 2, why: 'it has got a new date' },
  { now: ['4242 05/2033', '4242 06/2034'], place: null, why: 'nobody can tell which it is' },
  { now: ['1111 04/2030', '0005 04/2030'], place: null, why: 'it is gone' },
])('card 4242 at place 1 is found at $place among $now: $why', ({ now, place }) => {
  const [, wanted] = cardsOf('1111 04/2030', '4242 04/2030')
  expect(wanted && placeOf(cardsOf(...now), wanted)).toBe(place)
})
