import { readdirSync } from 'node:fs'
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import typescript from 'typescript-eslint'

/** Imports point one way: areas, then the shell, then the ground. What an area brings stands in its area.ts. */
const ground = ['core', 'store', 'locales', 'shell', 'layouts']
const areas = readdirSync(`${import.meta.dirname}/src`, { withFileTypes: true })
  .filter((entry) => entry.isDirectory() && !ground.includes(entry.name))
  .map(({ name }) => name)
const without = (folders, message) => ({
  'no-restricted-imports': [
    'error',
    { patterns: [{ group: folders.flatMap((folder) => [`@/${folder}/*`, `**/../${folder}/*`]), message }] },
  ],
})

const timer = 'The kit gives the focus too late, by a timer: use v-focus of shell/focus'

export default defineConfig(
  globalIgnores(['dist', 'test-results', 'playwright-report']),
  typescript.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: typescript.parser } },
  },
  {
    rules: {
      'no-undef': 'off', // the type check knows better
      'no-restricted-globals': ['error', 'event', 'name', 'length', 'status'],
      'vue/component-name-in-template-casing': ['error', 'kebab-case'],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/no-restricted-static-attribute': ['error', { key: 'autofocus', message: timer }],
      'vue/no-restricted-v-bind': ['error', { argument: 'autofocus', message: timer }],
      // Prettier's work
      'vue/html-indent': 'off',
      'vue/html-self-closing': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
    },
  },
  {
    files: ['src/core/**', 'src/store/**'],
    rules: without([...areas, 'shell', 'layouts'], 'The ground knows no screen'),
  },
  { files: ['src/shell/**', 'src/layouts/**'], rules: without(areas, 'Bring it by an area.ts, or talk over the bus') },
  {
    files: ['service/**'],
    rules: without(['src', 'core', 'store'], 'The stand-in says for itself what a call takes and answers'),
  },
)
