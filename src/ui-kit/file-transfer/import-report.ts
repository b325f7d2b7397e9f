import { numberText } from '@core/locale/number-text';

/** Why participants do not find some of the records that were imported. */
export interface ImportHint {
  /** The titles are those of sessions. */
  readonly text: (count: string, titles: string) => string;
  /** It is probably a mistake in the file. */
  readonly isWarning?: true;
}

export interface ImportedRecord {
  readonly id: string;
  readonly mtime: number;
  readonly hints: readonly ImportHint[];
  /** Of a session, whose time may change. */
  readonly title?: string | null;
  readonly start?: number;
}

/** More than that many nobody reads at once. */
const NAMED = 5;

export interface ImportReport {
  readonly text: string;
  /** What the user has to do yet, about the new and the changed records. */
  readonly hints: readonly { readonly text: string; readonly isWarning: boolean }[];
}

/** What an import has done, by the records before it and after it. */
export function importReport(before: readonly ImportedRecord[], after: readonly ImportedRecord[]): ImportReport {
  const old = new Map(before.map((record) => [record.id, record]));
  const added = after.filter(({ id }) => !old.has(id));
  const changed = after.filter(({ id, mtime }) => old.has(id) && old.get(id)!.mtime !== mtime);
  const moved = changed.filter(({ id, start }) => old.get(id)!.start !== start);
  const imported = [...added, ...changed];
  const kinds = [...new Set(imported.flatMap(({ hints }) => hints))].sort((a, b) => Number(!!b.isWarning) - Number(!!a.isWarning));
  return {
    text: imported.length
      ? $localize`:@@file_transfer_lib.imported.counts:New: ${numberText(added.length)}:added:, changed: ${numberText(changed.length)}:changed:, unchanged: ${numberText(after.length - imported.length)}:same:`
      : $localize`:@@file_transfer_lib.imported.same:Nothing has changed: everything in the file was there already.`,
    hints: [
      ...kinds.map((kind) => {
        const records = imported.filter(({ hints }) => hints.includes(kind));
        return { text: kind.text(numberText(records.length), titlesOf(records)), isWarning: !!kind.isWarning };
      }),
      ...(moved.length ? [{ text: movedText(moved), isWarning: false }] : []),
    ],
  };
}

/** A file without ids may have meant a further session, as the next day's lunch break. */
function movedText(moved: readonly ImportedRecord[]): string {
  return $localize`:@@file_transfer_lib.imported.moved:Moved to another time: ${titlesOf(moved)}:titles:. If one of them should take place at both times, enter both in the file and import it again.`;
}

function titlesOf(records: readonly ImportedRecord[]): string {
  return [...records.slice(0, NAMED).map(({ title }) => title), ...(records.length > NAMED ? ['…'] : [])].join(', ');
}
