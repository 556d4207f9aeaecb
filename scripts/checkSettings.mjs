// Stops the packaging of a program that would start, but reach no portal or never find an update.
import { loadEnv } from 'vite'

const required = [
  { name: 'VITE_PORTAL_URL', from: loadEnv('production', process.cwd()), where: 'in the environment or in .env.production' },
  // The packager reads none of Vite's files.
  { name: 'UPDATE_FEED', from: process.env, where: 'in the environment' },
]

for (const { name, from, where } of required) {
  // Without a scheme it names no host, and over http anybody on the way could answer.
  if (/^https:\/\/\S+$/.test(from[name] ?? '')) continue
  console.error(`Nothing is packaged: ${name} is no address that begins with https://. Set it ${where}: see docs/shipping.md.`)
  process.exitCode = 1
}
