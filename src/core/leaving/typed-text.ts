import { pageRoot } from './hidden-page';

const typed = '.mv-unsaved, .ng-dirty';
/**
 * What nobody loses. The class is for the words of a search, the address and password of a login, and what a draft keeps; the last is for a
 * dialog that is closing.
 */
const passing = '[role=search], .mv-passing, .mdc-dialog--closing';

/** Fields whose content the user has agreed to lose, or that is kept elsewhere. */
let given = new WeakSet<Element>();
/** Fields whose content was sent, and may have arrived, although no answer has. */
const unanswered = new WeakSet<Element>();
let safeWays = 0;

/**
 * The fields within an element, by default those of the page, whose content would be lost. A field counts if it belongs to a `<form>` or to
 * a dialog, and Angular's forms call it dirty. What the user has changed without a field has the class `mv-unsaved`.
 */
export function typedFields(within: Element | Document = pageRoot()): readonly Element[] {
  if (safeWays) return [];
  const fields = [...within.querySelectorAll(typed)];
  if (within instanceof Element && within.matches(typed)) fields.push(within);
  const isInForm = (it: Element) => it.closest('.mv-unsaved, form, mat-dialog-container') ?? it.querySelector('form');
  return fields.filter((it) => isInForm(it) && !isPartOfPristine(it) && !it.closest(passing) && !given.has(it));
}

/** The fields inside a control of our own stay dirty when the form around it has been saved. */
function isPartOfPristine(field: Element): boolean {
  const outer = field.parentElement?.closest('form, .ng-pristine');
  return !!outer && !outer.matches('form') && !field.matches('.mv-unsaved');
}

/** Those of the form that the user is in, or of the smallest part of the page around it that has any. */
export function typedFieldsHere(): readonly Element[] {
  const { activeElement } = document;
  let within = activeElement?.closest('form, mat-dialog-container') ?? activeElement;
  while (within && !typedFields(within).length) within = within.parentElement;
  return within ? typedFields(within) : [];
}

/** Whoever leaves these fields should know that what they have typed may have arrived. */
export function setUnanswered(fields: readonly Element[], isUnanswered: boolean): void {
  fields.forEach((it) => (isUnanswered ? unanswered.add(it) : unanswered.delete(it)));
}

export function isUnanswered(fields: readonly Element[]): boolean {
  return fields.some((it) => unanswered.has(it));
}

/** The user has agreed to lose this. What is typed from now on counts again. */
export function giveUp(fields: readonly Element[]): void {
  fields.forEach((it) => given.add(it));
  document.addEventListener('input', () => (given = new WeakSet()), { once: true, capture: true });
}

/** Runs what leads on from a form without a question, since what was typed is safe: it has been saved, or a draft keeps it. */
export function withoutLoss<T>(next: () => T): T {
  safeWays++;
  const end = () => void safeWays--;
  try {
    const result = next();
    void Promise.resolve(result).then(end, end);
    return result;
  } catch (error) {
    end();
    throw error;
  }
}
