const MAX_TITLE_LENGTH = 30;

/**
 * A file's name as it is shown, and used for a download: without the marks that turn the direction of writing. With one of them, the program
 * "Invoice fdp.exe" would look like "Invoice exe.pdf".
 */
export function plainFileName(name = ''): string {
  return name.replace(/\p{Bidi_Control}/gu, '');
}

/** The file that somebody has picked, under the name as it is shown. */
export function plainlyNamed(file: File): File {
  const name = plainFileName(file.name);
  return name === file.name ? file : new File([file], name, { type: file.type });
}

/** A file name, split into its parts. */
export class FileName {
  /** Everything before the last dot. */
  readonly base: string;
  /** Everything after the last dot; empty if there is no dot. */
  readonly extension: string;

  constructor(readonly name: string) {
    const dot = name.lastIndexOf('.');
    this.base = dot < 0 ? name : name.slice(0, dot);
    this.extension = dot < 0 ? '' : name.slice(dot + 1);
  }

  /** A short title: "Annual Report" for "annual_report_2026_v2 (final).pdf". */
  get readableName(): string {
    const words = this.base
      .replace(/\([^)]*\)/g, '')
      .replace(/[._-]/g, ' ')
      .replace(/v\d+/gi, '')
      .replace(/\S+/g, withoutNumbers)
      .match(/\S+/g);

    let title = '';
    for (const word of words ?? []) {
      if (title.length + word.length > MAX_TITLE_LENGTH) break;
      title += `${word.replace(/^./u, (first) => first.toUpperCase())} `;
    }
    return title.trimEnd() || $localize`:@@file_name.untitled:Untitled ${this.extension.toUpperCase()}:extension:`;
  }
}

/** Dates, numbers and codes go, with the signs that belong to nothing else: "100%". */
function withoutNumbers(word: string): string {
  const rest = word.replace(/[\p{L}\p{M}\p{Nd}]+/gu, (run) => (/\p{Nd}/u.test(run) ? '' : run));
  return rest === word || /\p{L}/u.test(rest) ? rest : '';
}
