/*
 * Shows one invitation, new or existing, as a form in a dialog. `invitationFields` defines the
 * fields, and the component supplies what they need from services: sessions, language names and
 * the settings for sending and booking. While an existing invitation is open, newer versions from
 * the store are passed to the form. Saving lays the changes over a whole record, since updates are
 * sent whole. Apart from the form, the organiser can let the person in at once, which records that
 * and leaves the dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChildren } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { ClockService } from '@core/time/clock.service';
import type { Outcome } from '@core/view-model/user-action';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { type InviteFields, InviteSendPolicy, OrgInviteStatus } from '@repositories/invite/invite.api';
import { InviteConfigService } from '@repositories/invite/invite-config.service';
import { InviteService, type OrgInviteModel } from '@repositories/invite/invite.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { FactsComponent } from '@ui-kit/layout/facts.component';
import type { Observable } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { DialogFormComponent } from '../../card/dialog-form.component';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import { PageLinkDirective } from '../../frame/page-link.directive';
import { invitationFields, inviteFieldsOf, newInvitation } from './invitation-fields';

/**
 * What the opener passes as dialog data. Whether `invite` is there decides the mode for as long as
 * the dialog lives: title, button, starting values and the request made on saving.
 */
export interface InvitationDialog {
  readonly event: EventSource;
  /** Absent for a new invitation. */
  readonly invite?: OrgInviteModel;
}

/** The form in which organisers invite one person, or change an invitation. */
@Component({
  selector: 'mv-invitation-dialog',
  imports: [
    CardFieldDirective,
    DialogFormComponent,
    FactsComponent,
    MatButton,
    OptionsMultiSelectComponent,
    PageLinkDirective,
    ReactiveFormsModule,
    VendorMultiSelectComponent,
  ],
  template: `
    <mv-dialog-form [label]="title" [form]="form" [templates]="templates()" [isNew]="!invite" [submitLabel]="submitLabel()" [save]="save">
      @if (invite?.personalCode; as code) {
        <mv-facts [facts]="[{ label: codeLabel, text: code }]" />
      }
      @if (canLetIn()) {
        <button dialogAction matButton type="button" (click)="letIn(invite!)">{{ letInLabel }}</button>
      }
    </mv-dialog-form>

    <ng-template mvCardField="lectures" let-control>
      <mv-options-multi-select [formControl]="control" [options]="sessions()">
        <ng-container i18n="@@org_admin.menu.lectures">Sessions</ng-container>
      </mv-options-multi-select>
      @if (control.value.size && isBookedByHand()) {
        <small i18n="@@org_admin.invite.not_booked"
          >These sessions are not booked when somebody joins. <a mvPageLink="INVITE_BASIC">Change that in the settings</a></small
        >
      }
    </ng-template>
    <ng-template mvCardField="vendors" let-control>
      <kiv-org-admin-vendor-select-lib-multi-select [formControl]="control" [orgId]="event.orgId">
        <ng-container i18n="@@org_admin.invite.vendors">Works for these exhibitors</ng-container>
      </kiv-org-admin-vendor-select-lib-multi-select>
    </ng-template>
  `,
  styles: `
    small {
      display: block;
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationDialogComponent {
  private readonly invites = inject(InviteService);
  private readonly languages = inject(LocaleNameService);
  private readonly dialogs = inject(DialogService);
  private readonly questions = inject(GenericDialogService);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly data = inject<InvitationDialog>(MAT_DIALOG_DATA);

  protected readonly event = this.data.event;
  /**
   * Made once for the dialog, so another attempt after a refused save goes through the same
   * object.
   */
  private readonly newInvite = this.invites.newInvite(this.event.orgId);
  protected readonly invite = this.data.invite;
  protected readonly title = this.invite
    ? $localize`:@@org_admin.invite.edit:Edit invitation`
    : $localize`:@@org_admin.invite.new:New invitation`;
  protected readonly codeLabel = $localize`:@@org_admin.invite.personal_code:Personal code`;
  protected readonly letInLabel = $localize`:@@org_admin.invite.let_in:Let in without an answer`;
  /**
   * The templates marked `mvCardField`. Handed to the form, they draw `lectures` and `vendors`,
   * which `invitationFields` declares as `ownField` with an empty label.
   */
  protected readonly templates = viewChildren(CardFieldDirective);

  /**
   * Undefined until the settings arrive. Until then the submit button has no special label and the
   * note about booking by hand is not shown.
   */
  private readonly config = toSignal(inject(InviteConfigService).inviteConfigModel(this.event.orgId, true));
  /** Where invitations go out automatically, saving a new one sends it. */
  protected readonly submitLabel = computed(() =>
    !this.invite && this.config()?.sendPolicy === InviteSendPolicy.AUTOMATIC ? $localize`:@@org_admin.send:Send` : undefined,
  );
  /** Otherwise, whoever joins has a seat in the sessions of the invitation. */
  protected readonly isBookedByHand = computed(() => {
    const config = this.config();
    // Requires settings that are loaded and normal, so organisers are not told that sessions go
    // unbooked while this is still unknown.
    return !!config?.isNormal() && !config.isAutoBooking;
  });
  /**
   * The record as it was on opening. It must be declared before `form`, which reads it, because
   * field initialisers run in order.
   */
  private readonly stored = this.invite ? inviteFieldsOf(this.invite) : newInvitation(this.event);
  protected readonly form = new RecordForm(
    invitationFields(this.event.orgId, this.event, this.stored, (locale) => this.languages.translated(locale)),
    { ...this.stored, invite: this.invite }, // which the form reads again before it is saved
  );
  /**
   * Undefined until the list arrives, and `sessions` offers no options until then.
   */
  private readonly lectures = toSignal(inject(EventLectureService).list(this.event.orgId, true));
  private readonly clock = inject(ClockService).of(this.event);
  /** With their times, as some take place more than once. */
  protected readonly sessions = computed(() =>
    (this.lectures()?.array ?? []).map(({ orgEventId, name, period }) => ({
      id: orgEventId.eventId,
      label: `${name} · ${this.clock.dateTimeAndZone(period.start)}`,
    })),
  );

  /** The person has joined by the organiser's doing, whatever becomes of the form. */
  readonly hasLetIn = signal(false);
  /**
   * `invite` is the model from the moment of opening, so its status does not change after `letIn`.
   * `hasLetIn` makes up for that and removes the button at once.
   */
  protected readonly canLetIn = computed(() => !!this.invite && this.invite.status !== OrgInviteStatus.REGISTERED && !this.hasLetIn());

  constructor() {
    if (!this.invite) return;
    // `takeUntilDestroyed` without an argument needs an injection context, so this belongs in the
    // constructor. It ends the subscription together with the dialog.
    const newest = this.invites.inviteModel(this.invite.orgInviteId, false).pipe(takeUntilDestroyed());
    // Versions that are absent or not normal are skipped, and the form keeps what it has. The
    // record has the same shape as the one the form was created with, `invite` included.
    newest.subscribe((invite) => invite?.isNormal() && this.form.follow({ ...inviteFieldsOf(invite), invite }));
  }

  /**
   * An arrow function, because the template passes it on as a value and `this` must still be the
   * component when the form calls it.
   */
  protected readonly save = (changes: Partial<InviteFields>): Observable<Outcome> => {
    const id = this.invite?.orgInviteId;
    // A new invitation is sent with its starting values too, so fields that were not touched are
    // not missing.
    if (!id) return this.newInvite.save({ ...this.stored, ...changes });
    // It is sent whole, and others may have changed the rest since the table was read.
    const newest = this.invites.now(id);
    // Suppose the location was Bremen on opening, a colleague has since stored Hamburg, and only
    // the job title is changed here. The newest record brings Hamburg, the change adds the title,
    // and both survive. Only if no normal model is at hand does the record from opening fill in.
    return this.invites.update(id, { ...(newest?.isNormal() ? inviteFieldsOf(newest) : this.stored), ...changes });
  };

  protected letIn({ orgInviteId, firstName, lastName, email }: OrgInviteModel): void {
    // With "Ann" and an empty last name this gives "Ann". With both names empty only a space is
    // left, which trims to nothing, so the email address is shown.
    const name = `${firstName} ${lastName}`.trim() || email;
    const answer = this.questions.open({
      title: this.letInLabel,
      text: $localize`:@@org_admin.invite.let_in.text:${name}:name: will be in the event at once, with the ticket and the category that are saved in the invitation.`,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@org_admin.invite.let_in.yes:Let in`,
        action: true,
        // Only the id is sent, so edits in the form that are not saved yet play no part.
        run: () => this.invites.forceJoin(orgInviteId),
        // A missing account is the one refusal with its own text, because the organiser can do
        // something about it. The rest get the general wording.
        refused: (refusal) =>
          'reason' in refusal && refusal.reason === 'ForceJoinOrgInviteReason.NO_ACCOUNT'
            ? $localize`:@@org_admin.invite.let_in.no_account:Nobody has an account with this email address yet. Please send the invitation instead.`
            : refusedChange(refusal),
      },
    });
    answer.subscribe((isIn) => {
      // After a cancelled question the form stays open as it was.
      if (!isIn) return;
      // Set before leaving, so the fact is on record even if the dialog should stay open.
      this.hasLetIn.set(true);
      void this.dialogs.leave(this.dialog);
    });
  }
}
