import type { OthersText } from './merge';

/** A text of somebody else that a save would replace, with the name of its field. */
export interface LabelledText extends OthersText {
  readonly label?: string;
}

/** Which texts stay; undefined if the user goes back to the form. */
export type TextChoice = 'OWN' | 'THEIRS' | undefined;

type Ask = (texts: readonly LabelledText[]) => Promise<TextChoice>;

let ask: Ask = () => Promise.reject(new Error('Nobody asks about the texts of others'));

/** Says how the user is asked. Forms are no services, so the app cannot inject the dialog into them. */
export function askAboutTexts(how: Ask): void {
  ask = how;
}

export function choiceOfTexts(texts: readonly LabelledText[]): Promise<TextChoice> {
  return ask(texts);
}
