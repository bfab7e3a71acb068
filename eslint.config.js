/*
 * Lints the app with the recommended TypeScript and Vue rules and enforces the direction of
 * imports between the folders of `src`. One block per floor is generated from `FLOORS` and spread
 * into the exported list, where a later entry replaces the options of the same rule in an earlier
 * one. The floors, the pages and the tests have separate file patterns, so their restrictions
 * don't replace one another.
 */
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import ts from 'typescript-eslint'

/** From the ground up: each floor imports from the floors before it only. */
const FLOORS = ['platform', 'core', 'api', 'stores', 'composables', 'components']

/**
 * A floor may not import the names after its own in `FLOORS`, nor pages. For `api`, at index 2,
 * the pattern holds stores, composables, components and pages, reached by `@/` or by any number of
 * `../`. It has no end anchor, so `pages` also catches `pages-mine`.
 */
const floorRules = FLOORS.map((floor, index) => ({
  files: [`src/${floor}/**/*.{ts,vue}`],
  ignores: ['**/*.test.ts'],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            regex: `^(@|\\.\\.(/\\.\\.)*)/(${[...FLOORS.slice(index + 1), 'pages'].join('|')})`,
            message: `${floor} stands below: what it needs from there is handed in.`,
          },
        ],
      },
    ],
  },
}))

/**
 * The `.vue` block has to follow the Vue preset: the preset's parser reads the template and hands
 * scripts to the parser named here.
 */
export default defineConfig([
  globalIgnores(['dist', '.cache', 'src/components.d.ts', 'test-results', 'playwright-report']),
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-undef-components': 'off',
      'vue/component-name-in-template-casing': ['error', 'kebab-case', { registeredComponentsOnly: false }],
      // Layout is the formatter's.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/attributes-order': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      'vue/no-restricted-syntax': [
        'error',
        {
          selector:
            'VElement[name=/^van-(popup|dialog|action-sheet|calendar)$/] > VStartTag:not(:has(VDirectiveKey[name.name=bind][argument=null]))',
          message: 'What opens over a page takes what useDialog answers.',
        },
      ],
      'max-lines': ['warn', { max: 400, skipBlankLines: true, skipComments: true }],
    },
  },
  ...floorRules,
  {
    files: ['src/**'],
    rules: {
      'no-restricted-properties': [
        'error',
        { object: 'URL', property: 'canParse', message: 'Phones of 2023 lack it: the app would not start.' },
      ],
    },
  },
  {
    files: ['tests/**'],
    rules: {
      'no-restricted-properties': [
        'error',
        { property: 'innerText', message: 'What lies below the screen has none: use textOf.' },
      ],
    },
  },
  {
    files: ['src/pages*/**/*.{ts,vue}'],
    rules: {
      'no-restricted-imports': [
        'error',
        { patterns: [{ regex: '^@/pages', message: 'What two pages need moves to components or composables.' }] },
      ],
    },
  },
])
