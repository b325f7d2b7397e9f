/*
 * Lets an organiser edit or delete one proposal in a dialog. The constructor has the proposal read
 * anew, and the record then arrives through `proposal`, together with the event that supplies the
 * topics. `absence` does two jobs with them: it fills the form, and it tells the template whether
 * to show that form or the reason why there is none. Changes leave through `save`, which the form
 * component calls, while `remove` asks first and closes the dialog after a deletion.
 */
import { ChangeDetectionStrategy, Component, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import type { OrgProposalId } from '@core/ids/org-ids';
import { absenceOf } from '@core/store/absence';
import type { Outcome } from '@core/view-model/user-action';
import { ProposalLibRouteService } from '@navigation/screens/proposal-lib-route.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { ProposalFields } from '@repositories/proposal/proposal.api';
import { AdminProposalService } from '@repositories/proposal/proposal.service';
import { DeletionService, noOrYes } from '@ui-kit/dialogs/deletion.service';
import { PersonComponent } from '@ui-kit/people/person.component';
import { combineLatest, map, type Observable, of, scan, switchMap } from 'rxjs';
import { CardFieldDirective } from '../card/card-field.directive';
import { DialogFormComponent } from '../card/dialog-form.component';
import { FormAbsenceComponent } from '../card/form-absence.component';
import { PictureFieldComponent } from '../card/picture-field.component';
import { refusedChange } from '../card/refused-change';
import { proposalFields } from './proposal-fields';

@Component({
  selector: 'mv-proposal-dialog',
  imports: [CardFieldDirective, DialogFormComponent, FormAbsenceComponent, MatButton, PersonComponent, PictureFieldComponent],
  template: `
    @if (absence(); as absence) {
      <mv-form-absence
        failed="The proposal could not be loaded."
        i18n-failed="@@proposal_lib.detail.failed"
        missing="This proposal no longer exists, or you do not have permission to edit it."
        i18n-missing="@@org_admin.proposals.missing"
        [label]="title"
        [absence]="absence"
        (retry)="load()"
      />
    } @else {
      <mv-dialog-form [label]="title" [form]="form" [templates]="templates()" [save]="save">
        @if (author(); as author) {
          <mv-person [person]="author" />
        }
        <button dialogAction matButton type="button" (click)="openPage()" i18n="@@org_admin.proposals.page">Files and ratings</button>
        <button dialogAction matButton class="delete" type="button" (click)="remove()" i18n="@@delete">Delete</button>
      </mv-dialog-form>
    }

    <ng-template mvCardField="backgroundImage" let-control let-label="label">
      <mv-picture-field [control]="control" [label]="label" />
    </ng-template>
  `,
  styles: `
    .delete {
      --mat-button-text-label-text-color: var(--mv-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProposalDialogComponent {
  private readonly proposals = inject(AdminProposalService);
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly deletion = inject(DeletionService);
  private readonly routes = inject(ProposalLibRouteService);
  private readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  /**
   * The dialog's data is the bare id, not a record, so whoever opens the dialog must pass an
   * `OrgProposalId` as `data`.
   */
  private readonly orgProposalId = inject<OrgProposalId>(MAT_DIALOG_DATA);

  protected readonly title = $localize`:@@org_admin.proposals.edit:Edit proposal`;
  protected readonly templates = viewChildren(CardFieldDirective);
  protected readonly form = new RecordForm(proposalFields);
  /**
   * Both `absence` and `author` derive from this one stream, so the form and the person shown
   * above it belong to the same proposal.
   */
  private readonly proposal = this.proposals.proposalModel(this.orgProposalId, true);
  /** Once the form is filled, it stays, whatever becomes of the proposal. */
  protected readonly absence = toSignal(
    combineLatest([this.proposal, this.organizations.organizationSource(this.orgProposalId.orgId, true)]).pipe(
      map(([proposal, event]) => {
        // The proposal is checked before the event, so when neither can be used, the reason shown
        // is the proposal's.
        if (!proposal?.isNormal()) return absenceOf(proposal);
        if (!event?.isNormal()) return absenceOf(event);
        // Filling the form is a side effect of this `map` and has to stay ahead of `scan`: it runs
        // for each pair of usable records, also after the result has settled. `scan` then keeps
        // the first `undefined`: after 'LOADING' and `undefined`, a later absence gives `undefined
        // && absence`, which is `undefined`, so the form is not taken away while somebody types.
        this.form.follow({ proposal, event });
        return undefined;
      }),
      scan((before, now) => before && now),
    ),
    { initialValue: 'LOADING' as const },
  );
  /**
   * `switchMap` leaves the profile of the former emission as soon as the proposal emits again.
   * Until both the proposal and the profile are usable the result is `undefined`, and the template
   * leaves the person out without holding back the form.
   */
  protected readonly author = toSignal(
    this.proposal.pipe(
      switchMap((proposal) => (proposal?.isNormal() ? this.profiles.orgProfileProjection(proposal.author, true) : of(undefined))),
      map((author) => (author?.isNormal() ? author : undefined)),
    ),
  );

  constructor() {
    // Field initialisers run before this body, so `absence` and `author` are already subscribed
    // when the reload starts.
    this.load();
  }

  /** Also reads a proposal anew that was opened before: somebody else may have changed it. */
  protected load(): void {
    this.proposals.reload([this.orgProposalId]);
  }

  /**
   * An arrow function in a field, because the template hands it over as a value with
   * `[save]="save"`. A plain method would lose its `this` there.
   */
  protected readonly save = (changes: Partial<ProposalFields>): Observable<Outcome> => this.proposals.update(this.orgProposalId, changes);

  /** Also shows the author's contact, whether the proposal is published or not. */
  protected openPage(): void {
    // The outcome of the navigation is not awaited, and the dialog is not closed here.
    void this.routes.gotoDetail(this.orgProposalId);
  }

  protected async remove(): Promise<void> {
    // The removal is passed as `run` instead of being started here, so it is up to the deletion
    // service when to call it. `refused` supplies what is said about a refusal.
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.proposals.delete:Are you sure you want to delete the proposal?`,
      text: $localize`:@@org_admin.proposals.delete.loss:Its author loses it, with its files and ratings. This cannot be undone.`,
      answers: noOrYes,
      run: () => this.proposals.remove(this.orgProposalId),
      refused: refusedChange,
    });
    // Without a deletion the dialog stays open, and with it whatever has been entered in the form.
    if (isDeleted) this.dialog.close();
  }
}
