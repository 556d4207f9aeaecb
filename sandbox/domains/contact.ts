export const sampleContact = {
  firstname: 'Sample', lastname: 'Customer', company: 'Harbour Books', email: 'sample@vantorellix.example', address: '1 Harbour Street',
  city: 'Springfield', state: 'NJ', zip: '07081', country: 'US', phone: '+1.5555550100',
}

export type Contact = Record<string, unknown>

const countries = { US: 'United States', CA: 'Canada', DE: 'Germany', GR: 'Greece', IN: 'India', GB: 'United Kingdom' }

const fields = {
  firstname: { label: 'First Name', required: true, input: 'text' },
  lastname: { label: 'Last Name', required: true, input: 'text' },
  company: { label: 'Organization', required: false, input: 'text' },
  email: { label: 'Email', required: true, input: 'text', tip: 'The registry writes to this address to <b>verify</b> it.' },
  address: { label: 'Address', required: true, input: 'text' },
  city: { label: 'City', required: true, input: 'text' },
  state: { label: 'State', required: false, input: 'text' },
  zip: { label: 'Postal Code', required: true, input: 'text' },
  country: { label: 'Country', required: true, input: ['select', countries] },
  phone: { label: 'Phone', required: true, input: 'text', tip: 'Country code, a dot and the number:<br><b>+1.5555550100</b>' },
}

export const contactFields = (contact: Contact) =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, value: contact[name] ?? '' }]))

export const contactOf = (body: Contact): Contact => Object.fromEntries(Object.keys(fields).map((name) => [name, body[name]]))

export function contactFaults(contact: Contact): string[] {
  const missing = Object.entries(fields).filter(([name, { required }]) => required && !String(contact[name] ?? '').trim())
  if (missing.length > 0) return missing.map(([, { label }]) => `${label} is missing.`)
  return [
    ...(/^\S+@\S+\.\S+$/.test(String(contact.email)) ? [] : ['The email address isn\'t valid.']),
    ...(/^\+\d{1,3}\.\d{4,14}$/.test(String(contact.phone)) ? [] : ['Write the phone number like +1.5555550100.']),
    ...(String(contact.country) in countries ? [] : ['There is no such country.']),
  ]
}
