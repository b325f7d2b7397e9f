import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  output,
  signal,
  type TemplateRef,
  viewChild,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import type { MatDialogRef } from '@angular/material/dialog';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Mutation } from '@core/store/entity-store';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { OrgInviteStatus } from '@repositories/invite/invite.api';
import { InviteService, type OrgInviteModel } from '@repositories/invite/invite.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { type Observable, Subject, switchMap, tap } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { FormDialogService } from '../../card/form-dialog.component';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { fieldsOf, invitationFields, newInvitation } from './invitation-fields';

/**
 * The form in which organisers invite one person, or change an invitation. It shows nothing until it is opened:
 * `<mv-invitation-dialog #form (saved)="…" />`, then `form.open()`.
 */
@Component({
  selector: 'mv-invitation-dialog',
  imports: [CardFieldDirective, MatButton, OptionsMultiSelectComponent, ReactiveFormsModule, VendorMultiSelectComponent],
  template: `
    <ng-template mvCardField="lectures" let-control>
      <mv-options-multi-select [formControl]="control" [options]="sessions()">
        <ng-container i18n="@@org_admin.menu.lectures">Sessions</ng-container>
      </mv-options-multi-select>
    </ng-template>
    <ng-template mvCardField="vendors" let-control>
      <kiv-org-admin-vendor-select-lib-multi-select [formControl]="control" [orgId]="orgId">
        <ng-container i18n="@@org_admin.invite.vendors">Works for these exhibitors</ng-container>
      </kiv-org-admin-vendor-select-lib-multi-select>
    </ng-template>
    <ng-template #actions>
      @if (waiting(); as invite) {
        <button matButton type="button" (click)="letIn(invite)" i18n="@@org_admin.invite.let_in">Let in without an answer</button>
      }
    </ng-template>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationDialogComponent {
  private readonly invites = inject(InviteService);
  private readonly forms = inject(FormDialogService);
  private readonly languages = inject(LocaleNameService);
  private readonly event = adminEvent();
  private readonly dialogs = inject(DialogService);
  private readonly questions = inject(GenericDialogService);
  private readonly templates = viewChildren(CardFieldDirective);

  protected readonly orgId = adminOrgId();
  private readonly programme = inject(EventLectureService).list(this.orgId, true);
  private readonly opened = new Subject<void>();
  /** Read only when somebody opens the form. */
  private readonly lectures = toSignal(this.opened.pipe(switchMap(() => this.programme)));
  protected readonly sessions = computed(() =>
    (this.lectures()?.array ?? []).map(({ orgEventId, name }) => ({ id: orgEventId.eventId, label: name })),
  );

  private readonly actions = viewChild.required<TemplateRef<unknown>>('actions');
  private form?: MatDialogRef<unknown, boolean>;
  /** The invitation in the form, while the person is not in the event. */
  protected readonly waiting = signal<OrgInviteModel | undefined>(undefined);

  /** The backend has taken the invitation. */
  readonly saved = output<{ readonly isNew: boolean }>();

  open(invite?: OrgInviteModel): void {
    const event = this.event();
    if (!event) return;
    this.opened.next();
    const from = invite ? fieldsOf(invite) : newInvitation(event);
    this.waiting.set(invite?.status === OrgInviteStatus.REGISTERED ? undefined : invite);
    this.form = this.forms.open({
      title: invite ? $localize`:@@org_admin.invite.edit:Edit invitation` : $localize`:@@org_admin.invite.new:New invitation`,
      fields: invitationFields(this.orgId, event, from, (locale) => this.languages.translated(locale)),
      templates: this.templates(),
      from,
      isNew: !invite,
      facts: invite?.personalCode
        ? [{ label: $localize`:@@org_admin.invite.personal_code:Personal code`, text: invite.personalCode }]
        : undefined,
      actions: this.actions(),
      save: (changes) => {
        const fields = { ...from, ...changes };
        const change: Observable<Mutation> = invite
          ? this.invites.update(invite.orgInviteId, fields)
          : this.invites.invite(this.orgId, fields);
        return change.pipe(tap(({ status }) => status === 'SUCCESS' && this.saved.emit({ isNew: !invite })));
      },
    });
  }

  protected letIn({ orgInviteId, firstName, lastName, email }: OrgInviteModel): void {
    const name = `${firstName} ${lastName}`.trim() || email;
    const answer = this.questions.open({
      title: $localize`:@@org_admin.invite.let_in:Let in without an answer`,
      text: $localize`:@@org_admin.invite.let_in.text:${name}:name: will be in the event at once, with the ticket and the category that are saved in the invitation.`,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@org_admin.invite.let_in.yes:Let in`,
        action: true,
        run: () => this.invites.forceJoin(orgInviteId),
        refused: (refusal) =>
          'reason' in refusal && refusal.reason === 'ForceJoinOrgInviteReason.NO_ACCOUNT'
            ? $localize`:@@org_admin.invite.let_in.no_account:Nobody has an account with this email address yet. Please send the invitation instead.`
            : refusedChange(refusal),
      },
    });
    answer.subscribe((isIn) => {
      if (!isIn) return;
      this.waiting.set(undefined);
      this.saved.emit({ isNew: false });
      void this.dialogs.leave(this.form!, true);
    });
  }
}
