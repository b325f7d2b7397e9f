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
}

/** Asks whether the same is to be done with many people, and does it, one after the other. It goes on when the user leaves the page. */
@Injectable({ providedIn: 'root' })
export class PeopleChangeService {
  private readonly people = inject(OrgProfileService);
  private readonly confirmations = inject(ConfirmationDialogService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly running = signal<{ readonly done: number; readonly count: number } | undefined>(undefined);
  readonly progress = this.running.asReadonly();

  /** Resolves to whether the user has said yes, when all is done. */
  async run(ids: readonly OrgProfileId[], change: PeopleChange): Promise<boolean> {
    const isConfirmed = await this.confirmations.open(change.question).then(
      () => true,
      () => false,
    );
    if (isConfirmed) await this.changeAll(ids, change);
    return isConfirmed;
  }

  /** Nothing is tried twice, and nothing more after the backend has not answered. The user reads for whom it has failed, and why. */
  private async changeAll(ids: readonly OrgProfileId[], { change, failed, refused }: PeopleChange): Promise<void> {
    const missed: OrgProfileId[] = [];
    let refusal: Refusal | undefined;
    for (const [done, id] of ids.entries()) {
      this.running.set({ done, count: ids.length });
      const end = await lastValueFrom(change(id));
      if (end.status !== 'ERROR') continue;
      refusal = end;
      missed.push(...(end.reason ? [id] : ids.slice(done)));
      if (!end.reason) break;
    }
    this.running.set(undefined);
    if (refusal) void this.errors.showErrorPopup(`${failed(missed.length, ids.length)} ${await this.namesOf(missed)} ${refused(refusal)}`);
  }

  private async namesOf(ids: readonly OrgProfileId[]): Promise<string> {
    const people = await firstValueFrom(this.people.orgProfileProjectionArray(ids.slice(0, NAMED), false));
    const names = people.flatMap((it) => it?.fullName || []);
    return `(${[...names, ...(ids.length > NAMED ? ['…'] : [])].join(', ')}).`;
  }
}
