/*
 * Lint rules for the app, its sample backend, browser tests and scripts. Most of the project's own
 * conventions are lists of syntax selectors, each with a message that names what to use instead.
 * The exported blocks combine these lists by file path. Where several blocks match a file, the
 * last one that sets a rule decides its options, so the order of the blocks matters. Inline
 * templates are taken out of their components by the processor and linted as HTML files, which is
 * why one list can hold selectors for both TypeScript and templates.
 */
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/** How screens are made, as far as a selector can check it. */
const oneWay = [
  ['ImportSpecifier[imported.name="UIRouterGlobals"]', 'A screen learns its parameters from `injectScreen`.'],
  [
    ':matches(ImportSpecifier[imported.name="StateService"], CallExpression[callee.object.property.name="stateService"][callee.property.name="go"], AssignmentExpression[left.object.name="location"])',
    'A screen is opened by a method of its route service, as in `news.gotoDetail(id)`.',
  ],
  ['ImportSpecifier[imported.name="MobileFacade"]', 'A screen has a `header` in its view, and hands it to `showMobileHeader`.'],
  ['MethodDefinition[key.name="handle"] SwitchCase[test=null]', "Name every event; wrap a child's events as `{ type: 'CARD', action }`."],
  [
    'ClassDeclaration[id.name=/ViewModel$/] NewExpression[callee.name="BehaviorSubject"]',
    'A view model keeps its state in a `ViewState`, and that of an action in a `UserAction`.',
  ],
  [
    'ClassDeclaration[id.name=/ViewModel$/] Identifier[name=/^(MAT_)?DIALOG_DATA$/]',
    "The dialog's component hands its data to the view model's `WidgetParams`.",
  ],
  [
    'ClassDeclaration[id.name=/Component$/]:not(:has(Property[key.name="providers"])) CallExpression[callee.name="inject"] > Identifier[name=/ViewModel$/]',
    'Only the component that provides a view model injects it. A child has a `view` input and an `action` output.',
  ],
].map(([selector, message]) => ({ selector, message }));

/**
 * Catches the ways to write raw HTML in both languages. `BoundAttribute` is a binding in a
 * template, as in `[innerHTML]="text"`. The `Property` selector is for quoted keys such as
 * `'[innerHTML]'` in a component's `host`, where the dots of the pattern stand for the two
 * brackets. The last selector matches the mere mention of a method, so handing it on without a
 * call is reported as well.
 */
const rawHtml = [
  'BoundAttribute[name=/^(innerHTML|outerHTML|srcdoc)$/i]',
  'Property[key.value=/^.(innerHTML|outerHTML|srcdoc).$/i]',
  'AssignmentExpression[left.property.name=/^(innerHTML|outerHTML|srcdoc)$/]',
  'MemberExpression[property.name=/^(bypassSecurityTrustHtml|insertAdjacentHTML|setHTMLUnsafe|createContextualFragment)$/]',
].map((selector) => ({ selector, message: 'HTML is shown by <kiv-rendered-markdown>, which sanitises it.' }));

/**
 * The second pattern has no end mark, so types such as `Intl.DateTimeFormatOptions` are reported
 * too. `toLocaleString` is matched by its name alone, whatever it is called on, and so also on a
 * number. `BindingPipe` covers `| date` in templates. The block for `src/core/time` leaves this
 * list out, so code there can use `Intl.DateTimeFormat`.
 */
const ownDates = [
  'MemberExpression[object.name="Intl"][property.name="DateTimeFormat"]',
  'TSQualifiedName[left.name="Intl"][right.name=/^DateTimeFormat/]',
  'ImportSpecifier[imported.name=/^(formatDate|DatePipe)$/]',
  'MemberExpression[property.name=/^toLocale(Date|Time)?String$/]',
  'BindingPipe[name="date"]',
].map((selector) => ({ selector, message: 'Days and times are written by a `Clock`, which `ClockService` has.' }));

/**
 * Concerns what reads or builds a date in the time zone of the device. `getHours` is reported, but
 * `getUTCHours` is not, because the pattern wants the unit right after `get`. `new Date(year,
 * month, day)` is reported for its several arguments, while `new Date(milliseconds)` passes. For
 * `date-fns` the pattern is a list of what is allowed: `addHours` and `isSameMinute` pass,
 * `addDays` and `format` do not. A further function that works the same in all zones has to be
 * added there.
 */
const deviceTimes = [
  'MemberExpression[property.name=/^([gs]et(FullYear|Month|Date|Day|Hours|Minutes)|getTimezoneOffset|to(Date|Time)String)$/]',
  'NewExpression[callee.name="Date"][arguments.length>1]',
  // All others depend on the device, too, or nobody has needed them yet.
  'ImportDeclaration[source.value="date-fns"] > ImportSpecifier:not([imported.name=/^((add|sub|differenceIn|isSame)(Hours?|Minutes?|Seconds?|Milliseconds?)|isValid|max|min|Locale)$/])',
].map((selector) => ({
  selector,
  message: 'The device may have travelled since the page was loaded: take a `Day` or a `Clock`, which stay.',
}));

/**
 * Only a plain attribute satisfies the selector. A bound `[sandbox]="value"` is another kind of
 * node in the template's syntax tree, so a frame that has just this is still reported.
 */
const frames = [
  {
    selector: 'Element[name="iframe"]:not(:has(TextAttribute[name=/^(sandbox|mvForeignPage)$/]))',
    message: 'A frame with the page of others has `mvForeignPage`, or that page could replace the app.',
  },
];

/** What a browser of .browserslistrc lacks, though TypeScript knows it. What JavaScript itself has gained since is no part of our `target`. */
const tooNew = [
  ...['canParse', 'parse'].map((property) => ({ object: 'URL', property, message: 'Take `parseUrl`.' })),
  ...Object.entries({
    AbortSignal: ['any'],
    CSS: ['highlights'],
    navigator: ['wakeLock', 'cookieStore'],
  }).flatMap(([object, names]) => names.map((property) => ({ object, property }))),
  ...[
    'caretPositionFromPoint',
    'checkVisibility',
    'getHTML',
    'hidePopover',
    'requestClose',
    'requestVideoFrameCallback',
    'setHTMLUnsafe',
    'showPopover',
    'startViewTransition',
    'togglePopover',
  ].map((property) => ({ property })),
].map((it) => ({ message: 'Not every browser of .browserslistrc has it.', ...it }));

/**
 * Matches only a bare name as the value, as in `styles: shared`. A string or template literal
 * written in place is another kind of node and passes.
 */
const ownStyles = [
  {
    selector: "Decorator Property[key.name='styles'][value.type='Identifier']",
    message:
      'Write the styles into the component, or into a file: two components of one file with equal styles keep `ng build` from ending.',
  },
];

// A later block replaces the whole list of `no-restricted-syntax`, so every block for src/ names these again.
const everywhere = [...rawHtml, ...ownDates, ...frames, ...ownStyles];

/**
 * Goes from general to particular, and a new block has to keep to that. A component in
 * `src/features` first gets the list for all of `src`, then the longer one with `oneWay` in its
 * place; a test there matches a third block, which drops `deviceTimes` again. The limits on
 * `tooNew` stay in force for the component, as they belong to another rule that no later block
 * sets. `no-restricted-imports` is replaced in the same way: an `.api.ts` file has the ban on
 * framework packages instead of the list of paths. Rules that need types, such as
 * `no-floating-promises`, depend on `projectService`.
 */
export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'test-results/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      'no-console': 'error',
      eqeqeq: 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/consistent-type-imports': ['error', { fixStyle: 'inline-type-imports' }],
      '@typescript-eslint/no-import-type-side-effects': 'error',
      '@typescript-eslint/switch-exhaustiveness-check': ['error', { considerDefaultExhaustiveForUnions: true }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: ['kiv', 'mv', 'mobile'], style: 'kebab-case' }],
      '@angular-eslint/directive-selector': ['error', { type: 'attribute', prefix: ['kiv', 'mv', 'mobile'], style: 'camelCase' }],
      'no-restricted-imports': [
        'error',
        {
          paths: [
            ...['button-toggle', 'chips', 'form-field', 'input', 'menu', 'slide-toggle', 'tabs'].map((widget) => ({
              name: `@angular/material/${widget}`,
              message: "Import its module of '@ui-kit/material', which brings our defaults along.",
            })),
            {
              name: '@angular/material/dialog',
              importNames: ['MatDialog'],
              message: '`DialogService` opens dialogs, and asks before a loss.',
            },
            {
              name: '@date-fns/tz',
              importNames: ['tzName', 'tzOffset'],
              message: "Import it from '@date-fns/tz/…': the app would load all of the package.",
            },
          ],
        },
      ],
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
    },
  },
  {
    files: ['**/*.api.ts', 'src/core/values/**', 'src/core/ids/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        { patterns: [{ group: ['@angular/*', '@uirouter/*', 'rxjs*'], message: 'The sample backend uses this file too.' }] },
      ],
    },
  },
  {
    files: ['src/**/*.ts', 'src/**/*.html'],
    ignores: ['**/*.test.ts', 'src/index.html'],
    rules: { 'no-restricted-syntax': ['error', ...everywhere, ...deviceTimes], 'no-restricted-properties': ['error', ...tooNew] },
  },
  { files: ['src/{features,admin}/**/*.ts'], rules: { 'no-restricted-syntax': ['error', ...everywhere, ...oneWay, ...deviceTimes] } },
  { files: ['src/{features,admin}/**/*.test.ts'], rules: { 'no-restricted-syntax': ['error', ...everywhere, ...oneWay] } },
  { files: ['src/core/time/**'], ignores: ['**/*.test.ts'], rules: { 'no-restricted-syntax': ['error', ...rawHtml, ...deviceTimes] } },
  { files: ['src/ui-kit/material/**', 'src/ui-kit/dialogs/dialog.service.ts'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['sample-backend/**', 'browser-tests/**', 'scripts/**'],
    rules: { 'no-console': 'off' },
  },
  {
    files: ['sample-backend/**/*.ts', 'browser-tests/**/*.ts'],
    ignores: ['sample-backend/server/clock.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          // What a test hands to `evaluate` runs in the page, whose `Date` has the tests' time.
          selector:
            ":matches(CallExpression[callee.object.name='Date'][callee.property.name='now'], NewExpression[callee.name='Date'][arguments.length=0]):not(CallExpression[callee.property.name='evaluate'] *)",
          message: "Take 'clock.now()', which tests set to a fixed moment.",
        },
      ],
    },
  },
  {
    files: ['**/*.html'],
    ignores: ['src/index.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/i18n': ['error', { checkId: true, checkText: true, checkAttributes: false }],
      // `checkAttributes` would need a list of every attribute that is no text. This names those that people read.
      'no-restricted-syntax': [
        'error',
        ...everywhere,
        {
          selector:
            'TextAttribute[name=/^(alt|title|placeholder|label|heading|text|hint|matTooltip|aria-(label|description|roledescription|valuetext)|.+(Label|Text|Title))$/][value=/[A-Za-z]/]:not([i18n])',
          message: 'People read this attribute: give it a message id with i18n-<attribute>="@@…".',
        },
      ],
    },
  },
  { files: ['src/debug/**'], rules: { '@angular-eslint/template/i18n': 'off' } },
  { files: ['src/debug/**/*.html', '**/*.test.ts/*.html'], rules: { 'no-restricted-syntax': ['error', ...everywhere] } },
);
