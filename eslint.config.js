/*
 * Lints the TypeScript and the templates, and enforces which folders of src/ may import from
 * which. The order of `layers` and the folder names found in src/pages are turned into import
 * rules by `importsOf`, one config object for each folder. These are spread into the exported
 * array between the general rules and the stricter ones for pages and components. ESLint applies
 * the matching objects in order, and for the same rule a later object's options replace the
 * earlier ones, so the order of the array matters.
 */
import { readdirSync } from 'node:fs';
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

/** The layers of src/, lowest first. Each imports only from those before it. */
const layers = ['util', 'models', 'platform', 'services', 'navigation', 'components', 'pages', 'app'];

const ionicRoot = {
  name: '@ionic/angular',
  message: 'Import each part from its own path (@ionic/angular/ion-button): the root loads them all.',
};

/**
 * Read from the disk at each start of ESLint, so a new folder in src/pages gets its rules without
 * a change here.
 */
const features = readdirSync(new URL('src/pages', import.meta.url));

/** What the files of a folder may not import: the layers after theirs, and `more`. */
function importsOf(layer, folder, more = []) {
  // For `navigation` this gives components, pages and app; for `app`, the last layer, it gives
  // nothing. A layer missing from the list would have index -1 and be barred from all of them.
  const later = layers.slice(layers.indexOf(layer) + 1).map(other => ({
    group: [`../${other}/**`, `../**/${other}/**`],
    message: `${layer}/ must not import from ${other}/.`,
  }));
  // A file in a feature's folder matches both the object for `pages` and that of its feature, and
  // the latter's options replace the former's. That is why `more` is joined to the layer patterns
  // here: in an object of its own, it would switch them off.
  return {
    files: [`src/${folder}/**/*.ts`],
    rules: { 'no-restricted-imports': ['error', { paths: [ionicRoot], patterns: [...later, ...more] }] },
  };
}

/**
 * The feature objects must follow the layer objects, as they replace the options for `pages`. With
 * features `a`, `b` and `c`, the pattern for `a` rejects `../b/x` and `../../pages/c/x`, but not
 * paths into `a` itself. `no-floating-promises` needs type information, so each linted TypeScript
 * file must belong to one of the projects listed under `parserOptions`.
 */
export default defineConfig(
  globalIgnores(['www/', '.angular/', 'android/', 'ios/', 'test-results/']),
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    languageOptions: {
      parserOptions: { project: ['./tsconfig.json', './tsconfig.node.json', './bench/bare/tsconfig.json'] },
    },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/consistent-type-definitions': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'off',
      'no-console': 'error',
      'no-restricted-properties': [
        'error',
        ...[
          ['AbortSignal', 'any'],
          ['URL', 'canParse'],
          ['URL', 'parse'],
        ].map(([object, property]) => ({
          object,
          property,
          message: 'The oldest phones that the app installs on lack it.',
        })),
      ],
    },
  },
  ...layers.map(layer => importsOf(layer, layer)),
  ...features.map(feature =>
    importsOf('pages', `pages/${feature}`, [
      { regex: '\\.page$', message: 'Pages open each other by name, through the PageNavigator.' },
      {
        regex: `^(\\.\\./)+(pages/)?(${features.filter(other => other !== feature).join('|')})/`,
        message: 'No feature imports another: move what both need up.',
      },
    ]),
  ),
  {
    files: ['src/pages/**/*.ts', 'src/components/**/*.ts'],
    // The account and the dashboard are about the session itself.
    ignores: ['**/*.test.ts', 'src/pages/account/**', 'src/pages/home/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'ImportSpecifier[imported.name=SessionService]',
          message: 'A page belongs to the condominium it was opened in: inject Here, not the session.',
        },
        {
          selector:
            'ClassDeclaration:has(Decorator Property[key.name=providedIn]) CallExpression[callee.name=inject] > Identifier[name=/^(Here|PageNavigator|Actions)$/]',
          message:
            'A service of the whole app belongs to no page. Make it a class that the page creates as a field.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
