import { inject, signal } from '@angular/core';
import { Unfinished } from '@core/leaving/unfinished';
import { numberText } from '@core/locale/number-text';
import { giveUpSince, nextChange } from '@core/requests/doubts';
import { AccountStorageService } from '@core/session/account-storage.service';
import type { Mutation } from '@core/store/mutation';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import { type ConfirmationDialogData, ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom, lastValueFrom, type Observable, Subject } from 'rxjs';

/** So many of those for which a change has failed are named. */
const NAMED = 5;

type Refusal = Extract<Mutation, { readonly status: 'ERROR' }>;
/** Some of those that are to be changed, in words. The numbers are written in the user's language. */
type Share = (some: string, all: string) => string;

export interface BulkChange<Id> {
  readonly question: ConfirmationDialogData;
  readonly change: (id: Id) => Observable<Mutation>;
  readonly done: Share;
  readonly failed: Share;
  readonly refused: (refusal: Refusal) => string;
  /** For one of which nobody knows whether it was done: that, and where to look. */
  readonly unsure: (name: string) => string;
}

interface Progress {
  readonly done: number;
  readonly count: number;
  /** The user has stopped it, and the last one still runs. */
  readonly isStopping?: boolean;
}

/** What a change has done, in words, and the pages of the event's console where there is more to do. */
export interface Report {
  readonly orgId: string;
  readonly text: string;
  readonly links?: readonly { readonly page: OrgAdminMenuItem; readonly label: string }[];
}

/**
 * Asks whether the same is to be done with many records, and does it, one after the other, until the user stops it. It goes on when the user
 * leaves the page. `mv-bulk-progress`, which a table has for its `[changes]`, shows how far it is, and what it has done, also if the app was
 * loaded anew.
 */
export abstract class BulkChanges<Id extends { readonly orgId: string }> {
  private readonly confirmations = inject(ConfirmationDialogService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly storage = inject(AccountStorageService);
  private readonly storageKey: `Mivora-interrupted-${string}`;

  private readonly running = signal<Progress | undefined>(undefined);
  /** The number of the change of the last record. */
  private lastChange = 0;
  readonly progress = this.running.asReadonly();
  private readonly reported = signal<Report | undefined>(undefined);

  private readonly ends = new Subject<void>();
  /** Also for a table that was opened meanwhile. */
  readonly ended = this.ends.asObservable();

  /** `name` is that of the records on the device. */
  constructor(name: string) {
    this.storageKey = `Mivora-interrupted-${name}`;
    this.reported.set(this.storage.get(this.storageKey, 'TAB'));
    inject(Unfinished).add('SENDING', () => !!this.running());
  }

  /** The names of those that are known. */
  protected abstract namesOf(ids: readonly Id[]): Observable<readonly string[]>;

  /** What the last change has done in the event, or in any if there is no `orgId`, until the user has read it. */
  report(orgId: string): Report | undefined {
    const report = this.reported();
    return !orgId || report?.orgId === orgId ? report : undefined;
  }

  closeReport(): void {
    this.reported.set(undefined);
    this.storage.del(this.storageKey, 'TAB');
  }

  stop(): void {
    if (!this.running()) return;
    this.running.update((progress) => progress && { ...progress, isStopping: true });
    giveUpSince(this.lastChange); // if nobody knows by now how it ends
  }

  /** Resolves to those who are left when all is done, or stopped; undefined if the user says no. */
  async run(ids: readonly Id[], change: BulkChange<Id>): Promise<readonly Id[] | undefined> {
    const isConfirmed = await this.confirmations.open(change.question).then(
      () => true,
      () => false,
    );
    return isConfirmed ? this.changeAll(ids, change) : undefined;
  }

  /** Nothing is tried twice, and nothing more after the backend has not answered. The user reads for whom it has failed, and why. */
  private async changeAll(ids: readonly Id[], { change, done, failed, refused, unsure }: BulkChange<Id>): Promise<readonly Id[]> {
    const [count, orgId] = [ids.length, ids[0]!.orgId];
    const failures: Id[] = [];
    const reasons: string[] = [];
    let [next, changed] = [0, 0];
    const text = () => done(numberText(changed), numberText(count));
    this.closeReport();
    this.running.set({ done: 0, count });
    while (next < count && !this.running()?.isStopping) {
      this.storage.set(this.storageKey, { orgId, text: `${text()}. ${interrupted}` } satisfies Report, 'TAB');
      const id = ids[next++]!;
      this.lastChange = nextChange();
      const end = await lastValueFrom(change(id));
      this.running.update((progress) => progress && { ...progress, done: next });
      if (end.status !== 'ERROR') {
        changed++;
        continue;
      }
      if (!end.isUncertain) failures.push(id);
      reasons.push(end.isUncertain ? unsure(await this.named([id])) : refused(end));
      if (end.reason || this.running()?.isStopping) continue;
      failures.push(...ids.slice(next));
      next = count;
    }
    this.running.set(undefined);
    this.closeReport();
    this.reported.set({ orgId, text: text() });
    this.ends.next();
    if (failures.length) reasons.unshift(`${failed(numberText(failures.length), numberText(count))} (${await this.named(failures)}).`);
    if (reasons.length) void this.errors.showErrorPopup([...new Set(reasons)].join(' '));
    return [...failures, ...ids.slice(next)];
  }

  private async named(ids: readonly Id[]): Promise<string> {
    const names = await firstValueFrom(this.namesOf(ids.slice(0, NAMED)));
    return [...names, ...(ids.length > NAMED ? ['…'] : [])].join(', ');
  }
}

/** The answer for the last one did not come any more. */
const interrupted = $localize`:@@org_admin.grid.interrupted:Then the page was closed. One more may be done.`;
