import { completeLinkElements } from '../links/link-elements';

/** A text with markup: markdown beside the HTML that the backend rendered from it, or HTML alone. */
export class FormattedText {
  private static readonly empty = new FormattedText(undefined, '');

  private constructor(
    private readonly source: string | undefined,
    /** To be sanitised where it is shown. */
    readonly html: string,
    /** A participant or an exhibitor has written it. Pictures in it do not show, as their server would learn who reads it, and when. */
    readonly isPersonal = false,
  ) {}

  static fromHtml(html: string): FormattedText {
    return new FormattedText(undefined, html);
  }

  /** Takes a markdown source and its rendered HTML, either of which may be absent. */
  static fromJson(source: string | null | undefined, html: string | null | undefined): FormattedText {
    return new FormattedText(source ?? undefined, html ?? '');
  }

  /** The same for what participants and exhibitors write. */
  static fromPerson(source: string | null | undefined, html: string | null | undefined): FormattedText {
    return new FormattedText(source ?? undefined, html ?? '', true);
  }

  static makeEmpty(): FormattedText {
    return this.empty;
  }

  /** The text without markup, its blocks on lines of their own; the source when no HTML was rendered. */
  get plain(): string {
    if (!this.html) return this.source ?? '';
    const lines = this.html.replace(/<br\b|<\/(p|div|li|tr|h\d|pre|blockquote)>/gi, '\n$&');
    // The content of a template stays inert: it runs no scripts and loads nothing. `DOMParser` would make a document for each text of a list.
    const template = document.createElement('template');
    template.innerHTML = lines; // eslint-disable-line no-restricted-syntax -- only its text is shown
    completeLinkElements(template.content);
    return (template.content.textContent ?? '').replace(/\s*\n\s*/g, '\n').trim();
  }

  /** What a search compares. Parsing thousands of texts is slow, so only those are parsed that have an entity or a link, which may show its address. */
  get searched(): string {
    return /&| link=/.test(this.html) ? this.plain : this.html.replace(/<[^>]*>/g, ' ');
  }

  isMarkdown(): boolean {
    return this.source !== undefined;
  }

  isEmpty(): boolean {
    return !this.source && !this.html;
  }
}
