/* global __dirname */
const expo = require('eslint-config-expo/flat');
const prettier = require('eslint-config-prettier');
const { readdirSync } = require('node:fs');

/** Dependencies point one way: app → navigation → features → kit → session, i18n → api → platform → config. */
const layers = {
  'src/config': ['api', 'session', 'i18n', 'kit', 'features', 'navigation', 'app', 'platform'],
  'src/platform': ['api', 'session', 'i18n', 'kit', 'features', 'navigation', 'app'],
  'src/api': ['session', 'i18n', 'kit', 'features', 'navigation', 'app'],
  'src/i18n': ['api', 'session', 'kit', 'features', 'navigation', 'app'],
  'src/session': ['kit', 'features', 'navigation', 'app'],
  'src/kit': ['features', 'navigation', 'app'],
  'src/features': ['navigation', 'app'],
  'src/navigation': ['app'],
};

const features = readdirSync(`${__dirname}/src/features`);

module.exports = [
  { ignores: ['**/dist/**', 'node_modules/**', 'android/**', '.expo/**', 'pictures/**'] },
  ...expo,
  prettier,
  {
    rules: {
      'no-console': 'off',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      // The type check finds these faults as well, and faster.
      'import/namespace': 'off',
      'import/no-unresolved': 'off',
      'import/no-named-as-default-member': 'off',
      '@typescript-eslint/no-redeclare': 'off', // an enumeration is a value and a type of one name
      // Advice for the React compiler, which this app doesn't use.
      'react-hooks/preserve-manual-memoization': 'off',
      'react-hooks/set-state-in-effect': 'off',
      'react-hooks/exhaustive-deps': 'error',
      // Some native modules are loaded only when they are needed, by the files in src/platform.
      '@typescript-eslint/no-require-imports': 'off',
    },
  },
  ...Object.entries(layers).map(([folder, above]) => ({
    files: [`${folder}/**/*.{ts,tsx}`],
    ignores: ['**/*.test.{ts,tsx}'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: `^(@/|(\\.\\./)+)(${above.join('|')})(/|$)`,
              allowTypeImports: true,
              message: `${folder} stands below it: see the README's picture.`,
            },
            {
              regex: '^lucide-react-native$',
              allowTypeImports: true,
              message: 'It brings 1,700 icons. Add the one you need to src/kit/icons.ts.',
            },
          ],
        },
      ],
    },
  })),
  {
    files: ['src/**/*.{ts,tsx}'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Literal[regex.pattern=/\\(\\?<[=!]/]',
          message: 'iPhones before iOS 16.4 know no lookbehind: the whole web app would not start there.',
        },
      ],
    },
  },
  {
    files: ['src/features/**/*.{ts,tsx}'],
    rules: {
      'import/no-restricted-paths': [
        'error',
        {
          basePath: `${__dirname}/src/features`,
          zones: features.map((feature) => ({
            target: `./${feature}`,
            from: '.',
            except: [`./${feature}`],
            message: "Open another feature's screen by its route name. What both need belongs in the kit.",
          })),
        },
      ],
    },
  },
  {
    // A press that isn't awaited goes on during the next one.
    files: ['**/*.test.tsx', 'tests/*.tsx'],
    languageOptions: { parserOptions: { projectService: true } },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    // A value import that reaches React Native crashes Node.
    files: ['server/**/*.ts'],
    ignores: ['**/*.test.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: '(^@|/src)/(?!api/(enums|\\w+Words)$)',
              allowTypeImports: true,
              message: 'Types only, and the vocabularies: api/enums, api/listingWords, api/serviceWords.',
            },
          ],
        },
      ],
    },
  },
];
