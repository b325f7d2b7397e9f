import { ChangeDetectionStrategy, Component, computed, inject, output, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Mutation } from '@core/store/entity-store';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { InviteService, type OrgInviteModel } from '@repositories/invite/invite.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { type Observable, Subject, switchMap, tap } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { FormDialogService } from '../../card/form-dialog.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { fieldsOf, invitationFields, newInvitation } from './invitation-fields';

/**
 * The form in which organisers invite one person, or change an invitation. It shows nothing until it is opened:
 * `<mv-invitation-dialog #form (saved)="…" />`, then `form.open()`.
 */
@Component({
  selector: 'mv-invitation-dialog',
  imports: [CardFieldDirective, OptionsMultiSelectComponent, ReactiveFormsModule, VendorMultiSelectComponent],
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
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationDialogComponent {
  private readonly invites = inject(InviteService);
  private readonly forms = inject(FormDialogService);
  private readonly languages = inject(LocaleNameService);
  private readonly event = adminEvent();
  private readonly templates = viewChildren(CardFieldDirective);

  protected readonly orgId = adminOrgId();
  private readonly programme = inject(EventLectureService).list(this.orgId, true);
  private readonly opened = new Subject<void>();
  /** Read only when somebody opens the form. */
  private readonly lectures = toSignal(this.opened.pipe(switchMap(() => this.programme)));
  protected readonly sessions = computed(() =>
    (this.lectures()?.array ?? []).map(({ orgEventId, name }) => ({ id: orgEventId.eventId, label: name })),
  );

  /** The backend has taken the invitation. */
  readonly saved = output<{ readonly isNew: boolean }>();

  open(invite?: OrgInviteModel): void {
    const event = this.event();
    if (!event) return;
    this.opened.next();
    const from = invite ? fieldsOf(invite) : newInvitation(event);
    this.forms.open({
      title: invite ? $localize`:@@org_admin.invite.edit:Edit invitation` : $localize`:@@org_admin.invite.new:New invitation`,
      fields: invitationFields(this.orgId, event, from, (locale) => this.languages.translated(locale)),
      templates: this.templates(),
      from,
      isNew: !invite,
      save: (changes) => {
        const fields = { ...from, ...changes };
        const change: Observable<Mutation> = invite
          ? this.invites.update(invite.orgInviteId, fields)
          : this.invites.invite(this.orgId, fields);
        return change.pipe(tap(({ status }) => status === 'SUCCESS' && this.saved.emit({ isNew: !invite })));
      },
    });
  }
}
