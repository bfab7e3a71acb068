/*
 * Runs the browser tests on an emulated touch phone with a fixed language, time zone and place, so
 * that the machine's own settings don't matter. A test that passes only on one of its two repeats
 * is reported as flaky, which scripts/test.mjs lists.
 */
import { defineConfig } from '@playwright/test'

export default defineConfig({
  testDir: 'tests',
  testMatch: '*.test.ts',
  fullyParallel: true,
  retries: 2,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    deviceScaleFactor: 2,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    geolocation: { latitude: 30.2741, longitude: 120.1551 },
    permissions: ['geolocation'],
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM_PATH || '/usr/bin/chromium',
      args: [
        ...['--disable-quic', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
        // A microphone that beeps and a camera that counts.
        '--use-fake-device-for-media-stream',
      ],
    },
  },
})
