/*
 * Installs what is missing, serves the app and prints its address: from source on the development
 * server with `--dev`, otherwise as a fresh build in Vite's preview.
 */
import { installPackages } from './tools.mjs'

installPackages()

/**
 * Imported only now, as Vite may just have been installed.
 */
const { build, createServer, preview } = await import('vite')

async function serve() {
  if (process.argv.includes('--dev')) return (await createServer()).listen()
  await build({ logLevel: 'warn' })
  return preview()
}

const server = await serve()

console.log(`
  栖筑家装  ${server.resolvedUrls?.local[0] ?? ''}

  Demo accounts, all with the password Home2027 and the SMS code 246810:
    13800000001  project manager
    13800000002  manager: approves and may do everything
    13800000003  sales guide with accounts at two companies
    13800000007  owner of the second company: approves there
`)
