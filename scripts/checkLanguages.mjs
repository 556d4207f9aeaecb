// npm run check:languages [code …]. Node 20 can't run the check's TypeScript by itself, so Vite does.
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const { module } = await runnerImport(`${root}build/languages/command.ts`)
if (!module.checkLanguages(root, process.argv.slice(2))) process.exitCode = 1
