/** What a new password should have, in the order shown. The portal has the last word. */
export const passwordRules = [
  { id: 'length', text: 'login.atLeast8Chars', holds: (password: string) => password.length >= 8 },
  { id: 'capital', text: 'login.atLeast1Uppercase', holds: (password: string) => /[A-Z]/.test(password) },
  { id: 'letter', text: 'login.atLeast1Lowercase', holds: (password: string) => /[a-z]/.test(password) },
  { id: 'number', text: 'login.atLeast1Number', holds: (password: string) => /[0-9]/.test(password) },
  { id: 'special', text: 'login.atLeast1SpecialChar', holds: (password: string) => /[^A-Za-z0-9 -]/.test(password) },
]
