/*
 * Shared by the scripts: runs commands, keeps the packages up to date and finds a Chromium. It
 * imports only Node's own modules, because it has to work before anything is installed.
 */
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const CHROMIUM_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/**
 * A command that can't be started or is ended by a signal has no status; it counts as 1, a
 * failure. The caller's options come last and so may replace `stdio`.
 */
export function run(command, args, options = {}) {
  return spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', ...options }).status ?? 1
}

/** Installs the packages that the lock file names, unless they are there. */
export function installPackages() {
  // npm writes this file when it installs, so one older than the lock file means that the packages
  // are out of date.
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages …')
  const status = run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
  if (status) process.exit(status)
}

function findOnPath() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  // The name counts before the folder: `chromium` in the last folder wins over `google-chrome` in
  // the first.
  return CHROMIUM_NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync)
}

/** The browser for the browser tests: `CHROMIUM_PATH`, one on the path, or Debian's, which root can install. */
export function findChromium() {
  const known = process.env.CHROMIUM_PATH || findOnPath()
  if (known) return known
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing chromium …')
    const options = {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    }
    run('apt-get', ['update', '-q'], options)
    run('apt-get', ['install', '-qy', '--no-install-recommends', 'chromium', 'fonts-noto-cjk'], options)
    const installed = findOnPath()
    if (installed) return installed
  }
  console.error('The browser tests need Chromium: install it, or name one in CHROMIUM_PATH.')
  process.exit(1)
}
