import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

/** The rooms of src/, top first. A room imports only from the rooms above it. */
const rooms = ['text', 'models', 'platform', 'services', 'navigation', 'components', 'pages', 'app'];

const ionicRoot = {
  name: '@ionic/angular',
  message: 'Import each part from its own path (@ionic/angular/ion-button): the root loads them all.',
};

export default defineConfig(
  globalIgnores(['www/', '.angular/', 'android/', 'ios/', 'test-results/']),
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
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
    },
  },
  ...rooms.map((room, place) => ({
    files: [`src/${room}/**/*.ts`],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: [ionicRoot],
          patterns: [
            ...rooms.slice(place + 1).map(below => ({
              group: [`../${below}/**`, `../**/${below}/**`],
              message: `${room}/ may not know ${below}/.`,
            })),
            ...(room === 'pages'
              ? [
                  {
                    regex: '\\.page$',
                    message: 'Pages open each other by name, through the Navigator.',
                  },
                ]
              : []),
          ],
        },
      ],
    },
  })),
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
