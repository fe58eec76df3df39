/*
 * Sets the lint rules for the app in src, its sandbox and its end-to-end tests, and above all
 * which folder may import from which. Three ordered lists of folders become import zones through
 * `inOrder`, and a single rule, `import-x/no-restricted-paths`, enforces them together with the
 * wall between app and sandbox. The exported list then adds stricter or looser rules for groups of
 * files. Position carries meaning throughout: in the folder lists a later name is higher, and in
 * the exported list a later entry overrides an earlier one for the same file.
 */
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import { createNodeResolver, importX } from 'eslint-plugin-import-x';
import rxjsAngular from 'eslint-plugin-rxjs-angular-x';
import rxjs from 'eslint-plugin-rxjs-x';
import typescript from 'typescript-eslint';

/** Makes zones from places that are listed lowest first. A file may import from its own place and from lower ones. */
const inOrder = (places, folder, files, message) =>
  places.slice(0, -1).map((place, i) => ({
    target: `${folder}/${place}/**/${files}`,
    from: places.slice(i + 1).map((higher) => `${folder}/${higher}/**/*`),
    message,
  }));
// Specs may import from higher rooms and areas, because they often test several together.
const exceptSpecs = '!(*.spec).ts';

/**
 * These are glob patterns, lowest first, and the last one gets no zone because nothing is above
 * it. `platform` and `core` share a floor, so this list doesn't restrict imports between them. The
 * negated pattern stands for whatever other folder lies in src/app, such as `booking`. A new floor
 * must also be named inside that pattern: otherwise it would match there too, and a floor below it
 * would be forbidden to import from itself.
 */
const floors = ['@(platform|core)', 'ui', 'widgets', '!(platform|core|ui|widgets|shell)', 'shell'];
/**
 * Folders of src/app/core, lowest first. For example, `state` may import from `model`,
 * `navigation` and `config`, but an import from `api` or `booking` is an error. A room that isn't
 * listed is neither a target nor a forbidden source here, so a new one has no order until it gets
 * its place.
 */
const roomsOfCore = [
  'model',
  'navigation',
  'config',
  'state',
  'api',
  'account',
  'cms',
  'flight-status',
  'session',
  'stations',
  'booking',
  'guests',
  'requests',
  'seats',
  'analytics',
  'app-links',
  'availability',
  'identity',
];
/**
 * Folders directly in src/app, which the floors treat as one level; this list orders them among
 * themselves. For example, `payment` may import from `booking`, but not from `trips` or `home`.
 * The names `flight-status` and `booking` also occur among the rooms of the core, but those are
 * different folders with their own zones.
 */
const areas = [
  'flight-status',
  'loyalty',
  'travel-commerce',
  'check-in',
  'help',
  'booking',
  'payment',
  'trips',
  'profile',
  'onboard',
  'home',
];
/**
 * Zones add up, and an import fails if any one of them forbids it. A file in src/app/booking is
 * under a floor zone that bars `shell` and an area zone that bars `payment` and the areas after
 * it. The floors match files with `*`, so they bind specs as well, unlike the rooms and areas.
 */
const zones = [
  ...inOrder(
    floors,
    './src/app',
    '*',
    'Imports point down: move the shared piece down, or ask for an abstract class that the upper floor implements.',
  ),
  ...inOrder(
    roomsOfCore,
    './src/app/core',
    exceptSpecs,
    'The rooms of the core have an order (eslint.config.js): move the shared piece down, or ask for an abstract class or a token.',
  ),
  ...inOrder(
    areas,
    './src/app',
    exceptSpecs,
    'The areas have an order (eslint.config.js): move the shared piece down, or ask for an abstract class in the core.',
  ),
  { target: './sandbox/**/*', from: './src/**/*', message: 'The sandbox is the other side of the wire: write the wire form by hand here.' },
  { target: './src/**/*', from: './sandbox/**/*', message: 'The app knows the services only over HTTP.' },
];

export default defineConfig([
  globalIgnores(['dist/', '.angular/', 'node_modules/', 'test-results/', 'playwright-report/', 'android/', 'ios/']),
  {
    files: ['**/*.ts', '**/*.js'],
    extends: [typescript.configs.recommendedTypeChecked],
    plugins: { 'import-x': importX, 'rxjs-x': rxjs, 'rxjs-angular-x': rxjsAngular },
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    settings: {
      'import-x/resolver-next': [createNodeResolver({ extensions: ['.ts', '.js'] })],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'] },
    },
    rules: {
      'import-x/no-restricted-paths': ['error', { zones }],
      'import-x/no-cycle': 'error',
      'import-x/order': [
        'error',
        {
          groups: ['builtin', 'external', 'parent', 'sibling', 'index'],
          alphabetize: { order: 'asc', caseInsensitive: true },
        },
      ],
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { ignoreRestSiblings: true }],
      '@typescript-eslint/unbound-method': ['error', { ignoreStatic: true }],
    },
  },
  { files: ['**/*.js'], extends: [typescript.configs.disableTypeChecked] },
  {
    // These files handle raw requests and responses, whose shape no type can guarantee.
    files: ['sandbox/**/*.ts', 'e2e/**/*.ts'],
    rules: {
      '@typescript-eslint/no-unsafe-argument': 'off',
      '@typescript-eslint/no-unsafe-assignment': 'off',
      '@typescript-eslint/no-unsafe-call': 'off',
      '@typescript-eslint/no-unsafe-member-access': 'off',
      '@typescript-eslint/no-unsafe-return': 'off',
      '@typescript-eslint/no-unsafe-enum-comparison': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/prefer-signals': 'error',
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      '@angular-eslint/no-output-on-prefix': 'off',
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/directive-class-suffix': 'off',
      'rxjs-x/no-async-subscribe': 'error',
      'rxjs-x/no-nested-subscribe': 'error',
      'rxjs-angular-x/prefer-takeuntil': [
        'error',
        { alias: ['takeUntilDestroyed'], checkComplete: false, checkDecorators: ['Component', 'Directive'] },
      ],
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            { name: '@ionic/angular', message: "Import Ionic's parts by path ('@ionic/angular/ion-button').", allowTypeImports: true },
            { name: '@ionic/angular/modal-controller', message: 'Take the one of ui/modal, which the app provides.' },
            {
              name: '@angular/cdk/dialog',
              importNames: ['Dialog'],
              message: "Open it through DialogService: the kit's own dialogs hide alerts and toasts, and the back button passes them by.",
              allowTypeImports: true,
            },
          ],
          patterns: [{ group: ['../**/*-page'], message: 'Only a route table reaches a page, by import().', allowTypeImports: true }],
        },
      ],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['src/app/core/state/*.ts', '**/*.spec.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: "CallExpression[callee.property.name='next'][callee.object.property.name=/^booking(Reset)?Subject$/]",
          message: 'The booking in hand has one door, core/state/booking-in-hand.ts: late answers must not bring a discarded one back.',
        },
        {
          selector:
            "CallExpression[callee.property.name='next']:matches([callee.object.property.name='commitUnderWay'], [callee.object.name='commitUnderWay'])",
          message: 'Run the commit inside `duringCommit` (core/state/during-commit.ts), which clears the mark on every way out.',
        },
        {
          selector:
            "CallExpression[callee.property.name='showNotification'] MemberExpression[object.name='NotificationType'][property.name='Error']",
          message: 'Tell of a failure with `failureMessage` (platform/notifications/), which closes the message once it is no longer true.',
        },
      ],
    },
  },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      // A field connects its `sharedLabel` to the control.
      '@angular-eslint/template/label-has-associated-control': [
        'error',
        { labelComponents: [{ selector: 'label', inputs: ['for', 'htmlFor', 'sharedLabel'] }] },
      ],
    },
  },
  {
    files: ['**/*.spec.ts', 'src/test-setup.ts', 'src/testing/**/*.ts'],
    rules: { '@typescript-eslint/unbound-method': 'off' },
  },
]);
