import { numberText } from '@core/locale/number-text';

/** Why participants do not find some of the records that were imported. */
export interface ImportHint {
  readonly text: (count: string) => string;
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
  const hints = imported.flatMap((record) => record.hints);
  const kinds = [...new Set(hints)].sort((a, b) => Number(!!b.isWarning) - Number(!!a.isWarning));
  return {
    text: imported.length
      ? $localize`:@@file_transfer_lib.imported.counts:New: ${numberText(added.length)}:added:, changed: ${numberText(changed.length)}:changed:, unchanged: ${numberText(after.length - imported.length)}:same:`
      : $localize`:@@file_transfer_lib.imported.same:Nothing has changed: everything in the file was there already.`,
    hints: [
      ...kinds.map((kind) => ({
        text: kind.text(numberText(hints.filter((it) => it === kind).length)),
        isWarning: !!kind.isWarning,
      })),
      ...(moved.length ? [{ text: movedText(moved), isWarning: false }] : []),
    ],
  };
}

/** A file without ids may have meant a further session, as the next day's lunch break. */
function movedText(moved: readonly ImportedRecord[]): string {
  const titles = [...moved.slice(0, NAMED).map(({ title }) => title), ...(moved.length > NAMED ? ['…'] : [])].join(', ');
  return $localize`:@@file_transfer_lib.imported.moved:Moved to another time: ${titles}:titles:. If one of them should take place at both times, enter both in the file and import it again.`;
}
