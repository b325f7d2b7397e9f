import type { TextareaSelection } from './markdown-commands';

export type TextField = HTMLTextAreaElement | HTMLInputElement;

export function selectionOf({ value, selectionStart, selectionEnd }: TextField): TextareaSelection {
  return { inputText: value, selectionStart: selectionStart ?? value.length, selectionEnd: selectionEnd ?? value.length };
}

/**
 * Changes text and selection as if the user had typed: the form control is updated, Ctrl+Z undoes it, and a text longer than the
 * textarea allows is refused.
 */
export function writeSelection(textarea: TextField, { inputText, selectionStart, selectionEnd }: TextareaSelection): void {
  const { value, maxLength } = textarea;
  const isTooLong = maxLength >= 0 && inputText.length > Math.max(maxLength, value.length);
  if (textarea.readOnly || textarea.disabled || isTooLong) return;
  textarea.focus();
  if (inputText !== value) writeText(textarea, inputText);
  textarea.setSelectionRange(selectionStart, selectionEnd);
}

function writeText(textarea: TextField, text: string): void {
  const { value } = textarea;
  const shorter = Math.min(value.length, text.length);
  let before = 0;
  while (before < shorter && value[before] === text[before]) before++;
  let after = 0;
  while (after < shorter - before && value.at(-1 - after) === text.at(-1 - after)) after++;

  const changed = text.slice(before, text.length - after);
  textarea.setSelectionRange(before, value.length - after);
  // Deprecated, but nothing else keeps the browser's undo.
  if (document.execCommand(changed ? 'insertText' : 'delete', false, changed)) return;
  textarea.setRangeText(changed);
  textarea.dispatchEvent(new Event('input', { bubbles: true }));
}
