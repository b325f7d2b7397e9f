import { linkedSignal, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';

/**
 * Knows which records are being saved, and which was saved last, for `mv-row-name`: `new RowEdits(rooms.inProgress(orgId))`. Needs an
 * injection context.
 */
export class RowEdits<Id> {
  private readonly saving: Signal<readonly Id[]>;
  private readonly last;

  constructor(inProgress: Observable<readonly Id[]>) {
    this.saving = toSignal(inProgress, { requireSync: true });
    this.last = linkedSignal<readonly Id[], Id | undefined>({
      source: this.saving,
      computation: (saving, before) => saving.at(-1) ?? before?.value,
    });
  }

  isSaving(id: Id): boolean {
    return this.saving().includes(id);
  }

  isLast(id: Id): boolean {
    return this.last() === id;
  }

  /** The user goes on to something else. */
  forget(): void {
    this.last.set(undefined);
  }
}
