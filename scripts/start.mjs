// Opens the program on the sample portal: on the desktop, or in a browser where Electron's own program can't be had.
import { spawn, spawnSync } from 'node:child_process'
import { createRequire } from 'node:module'
import { build, createServer } from 'vite'

const server = await createServer()
await server.listen()
server.printUrls()
const page = server.resolvedUrls?.local[0] ?? ''

function openInBrowser() {
  console.log('  Electron can\'t run here: the page opens in a browser instead.\n')
  server.openBrowser()
}

// Fetches Electron's program at the first start.
const { status } = spawnSync(process.execPath, ['node_modules/electron/install.js'], { stdio: 'ignore' })
if (status === 0) {
  for (const mode of ['main', 'bridge']) await build({ configFile: 'desktop/vite.config.ts', mode, logLevel: 'warn' })
  const electron = createRequire(import.meta.url)('electron')
  const program = spawn(electron, ['dist-desktop/main/index.cjs'], { stdio: 'inherit', env: { ...process.env, VITE_DEV_SERVER_URL: page } })
  // It fails at once on a machine without a screen, for one.
  program.on('exit', (code) => (code === 0 ? process.exit() : openInBrowser()))
} else {
  openInBrowser()
}
