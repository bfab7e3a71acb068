/*
 * Runs the checks one after another and stops at the first that fails, passing on its exit status.
 * The unit and browser runs each leave a JSON report in `.cache`; when all steps are through, both
 * are read to list flaky tests and print one total.
 */
import { mkdirSync, readFileSync } from 'node:fs'
import { findChromium, installPackages, run } from './tools.mjs'

installPackages()
const chromium = findChromium()
mkdirSync('.cache', { recursive: true })

const UNIT = '.cache/unit.json'
const BROWSER = '.cache/browser.json'

const steps = [
  ['Types', 'npm', ['run', '--silent', 'types']],
  ['Linter', 'npm', ['run', '--silent', 'lint']],
  ['Unit tests', 'vitest', ['run', '--reporter=default', '--reporter=json', `--outputFile.json=${UNIT}`]],
  ['Build', 'vite', ['build', '--logLevel', 'warn']],
  ['Browser tests', 'playwright', ['test', '--reporter=list,json']],
]

/**
 * Hands the browser found above to playwright.config.ts, and names the file for Playwright's JSON
 * report.
 */
const env = { ...process.env, CHROMIUM_PATH: chromium, PLAYWRIGHT_JSON_OUTPUT_NAME: BROWSER }

for (const [name, command, args] of steps) {
  console.log(`\n— ${name}`)
  const status =
    command === 'npm' ? run(command, args, { env }) : run('npx', ['--no-install', command, ...args], { env })
  if (status) {
    console.error(`\n${name}: failed`)
    process.exit(status)
  }
}

const unit = JSON.parse(readFileSync(UNIT, 'utf8'))
const { stats, suites } = JSON.parse(readFileSync(BROWSER, 'utf8'))
/**
 * Suites nest, so specs are gathered from every depth.
 */
const specsIn = (suite) => [...(suite.specs ?? []), ...(suite.suites ?? []).flatMap(specsIn)]
const flaky = suites.flatMap(specsIn).filter(({ tests }) => tests.some(({ status }) => status === 'flaky'))
if (flaky.length) console.log('\nPassed only when repeated, which is a fault of the test or of the app:')
for (const { file, line, title } of flaky) console.log(`  tests/${file}:${line} ${title}`)
// Flaky tests count as passed: 200 unit tests, 40 expected and 2 flaky make 242.
console.log(
  `\n${unit.numPassedTests + stats.expected + stats.flaky} passed, ${unit.numFailedTests + stats.unexpected} failed`,
)
