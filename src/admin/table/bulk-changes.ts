import { inject, signal } from '@angular/core';
import type { Mutation } from '@core/store/entity-store';
import { type ConfirmationDialogData, ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom, lastValueFrom, type Observable } from 'rxjs';

/** So many of those for which a change has failed are named. */
const NAMED = 5;

type Refusal = Extract<Mutation, { readonly status: 'ERROR' }>;

export interface BulkChange<Id> {
  readonly question: ConfirmationDialogData;
  readonly change: (id: Id) => Observable<Mutation>;
  /** For how many it has failed, in words. */
  readonly failed: (failed: number, count: number) => string;
  readonly refused: (refusal: Refusal) => string;
  /** For one of which nobody knows whether it was done: that, and where to look. */
  readonly unsure: (name: string) => string;
}

/** Asks whether the same is to be done with many records, and does it, one after the other. It goes on when the user leaves the page. */
export abstract class BulkChanges<Id> {
  private readonly confirmations = inject(ConfirmationDialogService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly running = signal<{ readonly done: number; readonly count: number } | undefined>(undefined);
  readonly progress = this.running.asReadonly();

  /** The names of those that are known. */
  protected abstract namesOf(ids: readonly Id[]): Observable<readonly string[]>;

  /** Resolves to those who are left when all is done; undefined if the user says no. */
  async run(ids: readonly Id[], change: BulkChange<Id>): Promise<readonly Id[] | undefined> {
    const isConfirmed = await this.confirmations.open(change.question).then(
      () => true,
      () => false,
    );
    return isConfirmed ? this.changeAll(ids, change) : undefined;
  }

  /** Nothing is tried twice, and nothing more after the backend has not answered. The user reads for whom it has failed, and why. */
  private async changeAll(ids: readonly Id[], { change, failed, refused, unsure }: BulkChange<Id>): Promise<readonly Id[]> {
    const left: Id[] = [];
    const reasons: string[] = [];
    for (const [done, id] of ids.entries()) {
      this.running.set({ done, count: ids.length });
      const end = await lastValueFrom(change(id));
      if (end.status !== 'ERROR') continue;
      if (!end.isUncertain) left.push(id);
      reasons.push(end.isUncertain ? unsure(await this.named([id])) : refused(end));
      if (end.reason) continue;
      left.push(...ids.slice(done + 1));
      break;
    }
    this.running.set(undefined);
    if (left.length) reasons.unshift(`${failed(left.length, ids.length)} (${await this.named(left)}).`);
    if (reasons.length) void this.errors.showErrorPopup([...new Set(reasons)].join(' '));
    return left;
  }

  private async named(ids: readonly Id[]): Promise<string> {
    const names = await firstValueFrom(this.namesOf(ids.slice(0, NAMED)));
    return [...names, ...(ids.length > NAMED ? ['…'] : [])].join(', ');
  }
}
