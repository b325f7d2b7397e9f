import { inject, Injectable, signal } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import type { Mutation } from '@core/store/entity-store';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ConfirmationDialogData, ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom, lastValueFrom, type Observable } from 'rxjs';

/** So many of those for whom a change has failed are named. */
const NAMED = 5;

type Refusal = Extract<Mutation, { readonly status: 'ERROR' }>;

export interface PeopleChange {
  readonly question: ConfirmationDialogData;
  readonly change: (id: OrgProfileId) => Observable<Mutation>;
  /** For how many it has failed, in words. */
  readonly failed: (failed: number, count: number) => string;
  readonly refused: (refusal: Refusal) => string;
  /** For somebody of whom nobody knows whether it was done: that, and where to look. */
  readonly unsure: (name: string) => string;
}

/** Asks whether the same is to be done with many people, and does it, one after the other. It goes on when the user leaves the page. */
@Injectable({ providedIn: 'root' })
export class PeopleChangeService {
  private readonly people = inject(OrgProfileService);
  private readonly confirmations = inject(ConfirmationDialogService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly running = signal<{ readonly done: number; readonly count: number } | undefined>(undefined);
  readonly progress = this.running.asReadonly();

  /** Resolves to those who are left when all is done; undefined if the user says no. */
  async run(ids: readonly OrgProfileId[], change: PeopleChange): Promise<readonly OrgProfileId[] | undefined> {
    const isConfirmed = await this.confirmations.open(change.question).then(
      () => true,
      () => false,
    );
    return isConfirmed ? this.changeAll(ids, change) : undefined;
  }

  /** Nothing is tried twice, and nothing more after the backend has not answered. The user reads for whom it has failed, and why. */
  private async changeAll(
    ids: readonly OrgProfileId[],
    { change, failed, refused, unsure }: PeopleChange,
  ): Promise<readonly OrgProfileId[]> {
    const left: OrgProfileId[] = [];
    const reasons: string[] = [];
    for (const [done, id] of ids.entries()) {
      this.running.set({ done, count: ids.length });
      const end = await lastValueFrom(change(id));
      if (end.status !== 'ERROR') continue;
      if (!end.isUncertain) left.push(id);
      reasons.push(end.isUncertain ? unsure(await this.namesOf([id])) : refused(end));
      if (end.reason) continue;
      left.push(...ids.slice(done + 1));
      break;
    }
    this.running.set(undefined);
    if (left.length) reasons.unshift(`${failed(left.length, ids.length)} (${await this.namesOf(left)}).`);
    if (reasons.length) void this.errors.showErrorPopup([...new Set(reasons)].join(' '));
    return left;
  }

  private async namesOf(ids: readonly OrgProfileId[]): Promise<string> {
    const people = await firstValueFrom(this.people.orgProfileProjectionArray(ids.slice(0, NAMED), false));
    return [...people.flatMap((it) => it?.fullName || []), ...(ids.length > NAMED ? ['…'] : [])].join(', ');
  }
}
