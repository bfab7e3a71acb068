import type { Plugin } from 'postcss'

const LENGTH = /(-?\d*\.?\d+)rpx\b/g

/** Lengths in design units (750 to the app's width) become multiples of the `--rpx` variable. */
export function rpxToVariable(): Plugin {
  return {
    postcssPlugin: 'rpx-to-variable',
    Declaration(declaration) {
      if (declaration.value.includes('rpx')) {
        declaration.value = declaration.value.replace(LENGTH, (_, amount: string) => `calc(${amount} * var(--rpx))`)
      }
    },
  }
}
