import type { Mergeable } from '../forms/merge';
import { Locale } from './locale.api';

/** Texts by the name of their locale: `{ "DE_DE": "Wichtig!", "EN_US": "Important!" }`. */
export type TranslatedTextJson = Readonly<Record<string, string>>;

/** One text of an organiser in several languages. Immutable; its entries keep their order. */
export class TranslatedText implements Mergeable {
  private constructor(private readonly texts: ReadonlyMap<string, string>) {}

  static fromJson(json: TranslatedTextJson): TranslatedText {
    return new TranslatedText(new Map(Object.entries(json)));
  }

  static makeEmpty(): TranslatedText {
    return new TranslatedText(new Map());
  }

  static makeSingle(locale: Locale, text: string): TranslatedText {
    return this.makeSame([locale], text);
  }

  static makeSame(locales: readonly Locale[], text: string): TranslatedText {
    return new TranslatedText(new Map(locales.map((locale) => [Locale.getName(locale), text])));
  }

  /** An empty text removes the entry. */
  withText(locale: Locale, text: string): TranslatedText {
    const texts = new Map(this.texts);
    if (text) texts.set(Locale.getName(locale), text);
    else texts.delete(Locale.getName(locale));
    return new TranslatedText(texts);
  }

  /** The languages that a form shows in an event that has these: also its own, if it has a text in none of the event's. */
  editedIn(locales: readonly Locale[]): readonly Locale[] {
    const written = Locale.values.filter((it) => this.getText(it).trim());
    return written.some((it) => locales.includes(it)) ? locales : [...locales, ...written];
  }

  /** With what was typed in the languages of the event. The others stay, unless nothing is left in those: nobody sees them there. */
  withTyped(typed: TranslatedText, locales: readonly Locale[]): TranslatedText {
    const edited = this.editedIn(locales);
    if (edited.every((it) => !typed.getText(it).trim())) return TranslatedText.makeEmpty();
    return edited.reduce<TranslatedText>((text, it) => text.withText(it, typed.getText(it)), this);
  }

  getText(locale: Locale): string {
    return this.texts.get(Locale.getName(locale)) ?? '';
  }

  /** What a reader of `locale` gets in an event with these languages, the main one first: others show only where there is no text in these. */
  forReader(locale: Locale, locales: readonly Locale[]): string {
    const order = locales.includes(locale) ? [locale, ...locales] : [...locales, locale];
    return [...order.map((it) => this.getText(it)), ...this.texts.values()].find(Boolean) ?? '';
  }

  /** An entry with an empty text counts. */
  has(locale: Locale): boolean {
    return this.texts.has(Locale.getName(locale));
  }

  /** Without empty texts. */
  toJson(): TranslatedTextJson {
    return Object.fromEntries([...this.texts].filter(([, text]) => text));
  }

  equals(other: TranslatedText): boolean {
    return this.texts.size === other.texts.size && [...this.texts].every(([name, text]) => other.texts.get(name) === text);
  }

  isEmpty(): boolean {
    return this.texts.size === 0;
  }

  /** Drops the texts that are only blanks. */
  trim(): TranslatedText {
    return TranslatedText.fromJson(this.map((text) => text.trim()).toJson());
  }

  /** By language, so that forms can merge what several people write. */
  toEntries(): ReadonlyMap<string, string> {
    return new Map(Object.entries(this.toJson()));
  }

  withEntries(texts: ReadonlyMap<string, string>): TranslatedText {
    return new TranslatedText(texts);
  }

  private map(change: (text: string) => string): TranslatedText {
    return new TranslatedText(new Map([...this.texts].map(([name, text]) => [name, change(text)])));
  }
}
