// Installs what a fresh copy of the project lacks: its packages, and with --browser a browser for the tests.
import { execSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync } from 'node:fs'

const lock = 'package-lock.json'
const installed = 'node_modules/.installed-lock.json'

const upToDate = existsSync(installed) && readFileSync(installed).equals(readFileSync(lock))
if (!upToDate) {
  execSync('npm ci --no-audit --no-fund --loglevel=error', { stdio: 'inherit' })
  copyFileSync(lock, installed)
}

if (process.argv.includes('--browser')) {
  const { findBrowser, installBrowser } = await import('./browser.mjs')
  if (!findBrowser()) installBrowser()
}
