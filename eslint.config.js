import { readdirSync } from 'node:fs'
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import typescript from 'typescript-eslint'

/** From the ground up: each folder uses those of its own floor and below. The areas stand on top. */
const floors = [['platform'], ['store'], ['core'], ['shell', 'layouts']]
const entries = readdirSync(`${import.meta.dirname}/src`, { withFileTypes: true })
const areas = entries
  .filter((entry) => entry.isDirectory() && ![...floors.flat(), 'locales'].includes(entry.name))
  .map(({ name }) => name)
/** The files beside the folders stand above them, too. Only `areas`, which knows no area by name, is used by the shell. */
const files = entries.filter((entry) => entry.isFile()).map(({ name }) => name.replace(/\.\w+$/, ''))
const refuse = (patterns) => ({ '@typescript-eslint/no-restricted-imports': ['error', { patterns }] })
const message = 'Imports point down: see "Where things are" in CONTRIBUTING.md'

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
  floors.map((floor, index) => {
    const above = [...floors.slice(index + 1).flat(), ...areas].map((folder) => `${folder}/`)
    const beside = files
      .filter((file) => file !== 'areas' || !floor.includes('shell'))
      .map((file) => `${file}(\\.vue)?$`)
    const importOf = (names) => `^(@|\\.\\.(/\\.\\.)*)/(${names.join('|')})`
    return {
      files: floor.map((folder) => `src/${folder}/**`),
      rules: {
        ...refuse(
          [...above, ...beside].map((name) => ({
            regex: importOf([name]),
            message,
            allowTypeImports: name === 'store/', // a type names a record
          })),
        ),
        'no-restricted-syntax': [
          'error',
          {
            selector: `ImportExpression > Literal[value=/${importOf([...above, ...beside]).replaceAll('/', '\\x2f')}/]`,
            message,
          },
        ],
      },
    }
  }),
  {
    files: ['service/**'],
    rules: refuse([
      { group: ['@/*', '**/src/*'], message: 'The stand-in says for itself what a call takes and answers' },
    ]),
  },
)
