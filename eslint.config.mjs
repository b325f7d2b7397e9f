import angular from 'angular-eslint';
import { dirname, relative, resolve } from 'node:path';
import tseslint from 'typescript-eslint';

/** Lowest first: a room imports only from itself and from the rooms before it. */
const rooms = ['core', 'repositories', 'ui-kit', 'navigation', 'features', 'admin', 'legacy', 'debug', 'app'];
const src = resolve(import.meta.dirname, 'src');

const roomOrder = {
  create(context) {
    const room = relative(src, context.filename).split('/')[0];
    const check = ({ source }) => {
      if (!source || !rooms.includes(room)) return;
      const alias = /^@([\w-]+)\//.exec(source.value)?.[1];
      const target = source.value.startsWith('.') ? relative(src, resolve(dirname(context.filename), source.value)).split('/')[0] : alias;
      if (source.value.startsWith('.') && target !== room)
        context.report({ node: source, message: `Another room is imported by its alias, as '@${target}/…'.` });
      if (rooms.indexOf(target) > rooms.indexOf(room))
        context.report({ node: source, message: `'${room}' lies below '${target}' and must not import it (docs/architecture.md).` });
    };
    return { ImportDeclaration: check, ImportExpression: check, ExportNamedDeclaration: check, ExportAllDeclaration: check };
  },
};

export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'test-results/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    plugins: { mivora: { rules: { 'room-order': roomOrder } } },
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      'mivora/room-order': 'error',
      'no-console': 'error',
      eqeqeq: 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/switch-exhaustiveness-check': ['error', { considerDefaultExhaustiveForUnions: true }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: ['kiv', 'mv', 'mobile'], style: 'kebab-case' }],
      '@angular-eslint/directive-selector': ['error', { type: 'attribute', prefix: ['kiv', 'mv', 'mobile'], style: 'camelCase' }],
      'no-restricted-imports': [
        'error',
        {
          paths: ['button-toggle', 'chips', 'form-field', 'input', 'slide-toggle', 'tabs'].map((widget) => ({
            name: `@angular/material/${widget}`,
            message: "Import its module of '@ui-kit/material', which brings our defaults along.",
          })),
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
        { patterns: [{ group: ['@angular/*', '@ngrx/*', '@uirouter/*', 'rxjs*'], message: 'The sample backend uses this file too.' }] },
      ],
    },
  },
  { files: ['src/ui-kit/material/**'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['sample-backend/**', 'browser-tests/**', 'scripts/**'],
    rules: { 'no-console': 'off' },
  },
  {
    files: ['**/*.html'],
    ignores: ['src/index.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: { '@angular-eslint/template/i18n': ['error', { checkId: true, checkText: true, checkAttributes: false }] },
  },
  { files: ['src/debug/**'], rules: { '@angular-eslint/template/i18n': 'off' } },
);
