/*
 * Creates a group or edits one, with the same form for both; the groupId in the dialog data
 * decides which. For an existing group, follow feeds the form from the group and its chat, and
 * save sends only what changed, with the membership apart from the record. For a new one, the form
 * starts with the user as its admin, and create sends all of its values. Until the form has been
 * filled, the absence signal shows a loading or error state in its place.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { numberText } from '@core/locale/number-text';
import { RecordForm } from '@core/forms/record-form';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { absenceOf } from '@core/store/absence';
import type { Outcome } from '@core/view-model/user-action';
import { groupDeletion, groupRefusal, notDeletableText } from '@features/groups/shared/group-refusal';
import { GroupPhotoComponent } from '@features/groups/shared/group-photo.component';
import { ChatService } from '@repositories/chat/chat.service';
import { accountJson } from '@repositories/contact/address-book-entry';
import { GroupService } from '@repositories/group/group.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { combineLatest, map, type Observable, of, scan } from 'rxjs';
import { CardFieldDirective } from '../card/card-field.directive';
import { ContactMultiselectComponent } from '../card/contact-multiselect.component';
import { DialogFormComponent } from '../card/dialog-form.component';
import { FormAbsenceComponent } from '../card/form-absence.component';
import { jointChange } from '../card/joint-change';
import { type GroupChanges, groupFields } from './group-fields';

/** A new group of an event, or one that the event has. */
@Component({
  selector: 'mv-event-group-dialog',
  imports: [
    CardFieldDirective,
    ContactMultiselectComponent,
    DialogFormComponent,
    FormAbsenceComponent,
    GroupPhotoComponent,
    MatButton,
    ReactiveFormsModule,
  ],
  template: `
    @if (absence(); as absence) {
      <mv-form-absence
        failed="The group could not be loaded."
        i18n-failed="@@org_admin.groups.failed"
        missing="This group no longer exists, or you do not have permission to edit it."
        i18n-missing="@@org_admin.groups.missing"
        [label]="title"
        [absence]="absence"
        (retry)="load()"
      />
    } @else {
      <mv-dialog-form [label]="title" [form]="form" [templates]="templates()" [isNew]="isNew" [save]="save" [refused]="refused">
        @if (!isNew) {
          <button
            dialogAction
            matButton
            class="delete"
            type="button"
            disabledInteractive
            [disabled]="!isAdmin()"
            [title]="isAdmin() ? '' : notDeletable"
            (click)="isAdmin() && remove()"
          >
            <ng-container i18n="@@delete">Delete</ng-container>
          </button>
        }
      </mv-dialog-form>
    }

    <ng-template mvCardField="photo" let-control>
      <kiv-create-group-lib-photo-upload [control]="control" />
    </ng-template>
    <ng-template mvCardField="members" let-control let-label="label" let-hint="hint">
      <form-contact-multiselect [formControl]="control" [label]="label" [without]="isMember() ? '' : accountId" />
      @if (hint) {
        <small>{{ hint }}</small>
      }
    </ng-template>
    <ng-template mvCardField="admins" let-control let-label="label" let-hint="hint">
      <form-contact-multiselect [formControl]="control" [label]="label" [without]="isMember() ? '' : accountId" />
      <small>{{ hint }}</small>
    </ng-template>
  `,
  styles: `
    .delete:not([aria-disabled='true']) {
      --mat-button-text-label-text-color: var(--mv-error);
    }

    small {
      display: block;
      margin-top: var(--mv-2);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventGroupDialogComponent {
  private readonly groups = inject(GroupService);
  private readonly chats = inject(ChatService);
  private readonly deletion = inject(DeletionService);
  private readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  /**
   * Empty if there is no account id, so that the comparisons below need no check for null.
   */
  protected readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly data = inject<{ readonly orgId: string; readonly groupId?: string }>(MAT_DIALOG_DATA);
  /**
   * One object for the life of the dialog, so a second attempt after a refusal saves through it
   * again. Only create uses it.
   */
  private readonly group = this.groups.newGroup();

  protected readonly isNew = !this.data.groupId;
  protected readonly title = this.isNew
    ? $localize`:@@create_group_lib.modal.new_group:New group`
    : $localize`:@@org_admin.groups.edit:Edit group`;
  protected readonly refused = groupRefusal;
  protected readonly notDeletable = notDeletableText;
  /**
   * Stays false until follow has read the admins, which keeps the delete button disabled until
   * then.
   */
  protected readonly isAdmin = signal(false);
  /** Organisers who are no members cannot add themselves, as they could then read everything. */
  protected readonly isMember = signal(this.isNew);
  /**
   * The templates stand outside the condition in the markup, so they are there before the form is
   * shown.
   */
  protected readonly templates = viewChildren(CardFieldDirective);
  protected readonly form = new RecordForm(groupFields);
  /** Once the form is filled, it stays, whatever becomes of the group. */
  protected readonly absence = toSignal(this.follow().pipe(scan((before, now) => before && now)), { initialValue: 'LOADING' as const });

  /**
   * Needs no subscription: follow still listens to the group, and the new answer arrives there.
   */
  protected load(): void {
    if (this.data.groupId) this.groups.reload([this.data.groupId]);
  }

  /**
   * An arrow function, because the template hands it to the form as a value and it must keep its
   * this. A new group ignores the changes, as create reads the whole form.
   */
  protected readonly save = (changes: GroupChanges): Observable<Outcome> => {
    const { groupId } = this.data;
    if (!groupId) return this.create();
    // Who belongs to the group is changed by a request of its own, so it must not stay in the
    // record.
    const { membership, ...record } = changes;
    // A part without changes leaves false or undefined in the list in place of a request. With {
    // name: 'Crew' } only the record is updated; with nothing but a membership, only that is sent.
    return jointChange([
      Object.keys(record).length > 0 && this.groups.update(groupId, record),
      membership && this.groups.changeMembership(groupId, membership),
    ]);
  };

  protected async remove(): Promise<void> {
    // The stored members leave out the user, hence the one more: with ben and cleo stored, the
    // question says 3. Edits that are not saved do not count.
    const count = this.form.stored.members.length + 1; // only members can delete it
    const isDeleted = await this.deletion.ask({
      title: groupDeletion.title,
      text: `${$localize`:@@org_admin.groups.delete.members:Members: ${numberText(count)}:count:.`} ${groupDeletion.text}`,
      // The id is there, as the button exists only for a group that is not new.
      run: () => this.groups.remove(this.data.groupId!),
      refused: groupRefusal,
    });
    // If the deletion does not take place, the dialog stays open with its edits.
    if (isDeleted) this.dialog.close();
  }

  private create(): Observable<Outcome> {
    const { name, description, photo, members, admins } = this.form.values;
    // The set merges people who were picked both as members and as admins, and the user is left
    // out. For the user ada, members ['ben'] and admins ['ada', 'ben'] give ['ben'], while admins
    // are still sent in full.
    const others = new Set([...members, ...admins].filter((it) => it !== this.accountId));
    return this.group.save({
      ...{ name: name.trim(), description: description.trim() },
      ...{ photo: photo.id ?? null, admins, participants: [...others].map(accountJson), organizations: [this.data.orgId] },
    });
  }

  /**
   * Runs while the fields are being initialised, since absence calls it. The form, the two signals
   * and the services must therefore be declared above absence. It gives undefined once the form is
   * filled, and otherwise why it is not; after the first undefined, absence ignores later reasons.
   */
  private follow() {
    const { groupId } = this.data;
    if (!groupId) {
      this.form.follow({ group: { name: '', description: '', photo: undefined, admins: [this.accountId] }, members: [] });
      return of(undefined);
    }
    // Nothing comes out before both the group and the chat have given a value. After that, a
    // change of either one feeds the form again.
    return combineLatest([this.groups.groupModel(groupId, true), this.chats.chatModel(ChatId.fromGroupId(groupId), true)]).pipe(
      map(([group, chat]) => {
        if (!group?.isNormal()) return absenceOf(group);
        if (!chat || chat.isSpecialNetwork()) return absenceOf(chat);
        // A chat that is not normal means here that the user does not belong to the group. The
        // members are then undefined and not empty, which makes the form say that they are
        // unknown.
        const members = chat.isNormal() ? chat.members.filter((it) => it !== this.accountId) : undefined;
        this.form.follow({ group, members });
        this.isMember.set(chat.isNormal());
        this.isAdmin.set(group.admins.includes(this.accountId));
        return undefined;
      }),
    );
  }
}
