import { installPackages, run } from './tools.mjs'

installPackages()
const { resolveConfig } = await import('vite')

// Reading the configuration writes the declarations of the kit's tags.
await resolveConfig({}, 'build')
process.exit(run('npx', ['--no-install', 'vue-tsc', '--noEmit']))
