import type { TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import type { EmailInterpolationErrorJson } from '../../../src/repositories/email-template/email-template.api';
import type { Values } from './variables';

/** The faults of a text with variables in braces. */
export function faultsOf(text: string, values: Values): readonly EmailInterpolationErrorJson[] {
  return [...text.matchAll(/\{([^{}]*)(\}?)/g)].flatMap(([, variable = '', end]) => {
    if (!end) return { errorType: 'UNBALANCED_BRACE', variable: '' };
    // Styles have braces too.
    const isVariable = values.has(variable) || /[:;]/.test(variable);
    return isVariable ? [] : { errorType: 'UNKNOWN_VARIABLE', variable };
  });
}

/** The same for a text in all its languages. */
export function faultsOfAll(text: TranslatedTextJson = {}, values: Values): readonly EmailInterpolationErrorJson[] {
  return Object.entries(text).flatMap(([locale, it]) =>
    faultsOf(it, values).map((fault) => ({ ...fault, locale: locale as EmailInterpolationErrorJson['locale'] })),
  );
}

/** Puts the values in the place of their variables. Others stay as they are. */
export function fill(text: string, values: Values): string {
  return text.replace(/\{(\w+)\}/g, (variable, name: string) => values.get(name) ?? variable);
}
