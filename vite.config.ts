/*
 * One configuration for the development server, the preview, the build and the unit tests. The
 * plugins and the `@` alias apply to them all, and the tests under `tests/` stay outside the
 * patterns for Vitest.
 */
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { declareKit, kitResolver } from './build/components.ts'
import { fontsApart, keptAssets, sharedChunks } from './build/delivery.ts'
import { rpxToVariable } from './build/rpx.ts'
import { localService } from './server/vite.ts'

// Runs whenever this configuration is loaded, before any plugin is set up.
declareKit()

/**
 * A PORT that is unset, empty, zero or not a number gives 5173. With `strictPort`, a port already
 * in use is an error instead of a move to the next one.
 */
const port = Number(process.env.PORT) || 5173

export default defineConfig({
  plugins: [
    vue(),
    components({ dirs: [], dts: false, resolvers: [VantResolver(), kitResolver] }),
    fontsApart(),
    keptAssets(),
    localService(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [rpxToVariable()] } },
  server: { port, strictPort: true, host: true },
  preview: { port, strictPort: true, host: true },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 1000,
    reportCompressedSize: false,
    rolldownOptions: { output: { codeSplitting: { groups: sharedChunks() } } },
  },
  test: {
    environment: 'happy-dom',
    include: ['src/**/*.test.ts', 'server/**/*.test.ts'],
    server: { deps: { inline: [/vant/] } },
    restoreMocks: true,
    testTimeout: 30_000,
    // Plans are made for the days of their sites.
    env: { TZ: 'Asia/Shanghai' },
  },
})
