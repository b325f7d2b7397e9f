import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { known } from '@core/store/absence';
import { StatusArray } from '@core/store/status-array';
import { isSameArray } from '@core/values/same-array';
import { contactOptions } from '@features/contacts/shared/contact-options';
import { DeviceContactsComponent } from '@features/contacts/shared/picker/device-contacts.component';
import type { AddressBookEntry } from '@repositories/contact/address-book-entry';
import { ContactService } from '@repositories/contact/contact.service';
import { DeviceContactService, isListed, type KnownPerson } from '@repositories/contact/device-contact.service';
import { MOST_IN_CALL } from '@repositories/event/meeting-rules';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { combineLatest, map } from 'rxjs';

/** All by account id. */
export interface InviteesView {
  /** The other members of the chat. */
  readonly members: readonly string[];
  readonly invited: readonly string[];
  readonly hasLeftOut: boolean;
  /** More people are chosen for a video call than it has room for, or somebody could not be added. */
  readonly isFull: boolean;
  /** What is typed to find somebody. */
  readonly searched: string;
  /** Why somebody who is no contact yet could not be added. */
  readonly error?: string;
  /** Says what it means that nobody is invited, or that somebody is typed but not chosen. */
  readonly hint: string;
}

export type InviteesEvent =
  | { readonly type: 'INVITE'; readonly accountId: string }
  /** Somebody who is known by e-mail address only. */
  | { readonly type: 'INVITE_NEW'; readonly entry: AddressBookEntry }
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'LEAVE_OUT'; readonly accountIds: readonly string[] }
  | { readonly type: 'INVITE_ALL' | 'ADD_CONTACT' };

/** The people of a new meeting: the members of the chat, of whom some can be left out, and others whom the user knows. */
@Component({
  selector: 'kiv-create-event-lib-contact-multi-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DeviceContactsComponent, MatButton, PagedSelectComponent],
  template: `
    @let invitees = view();
    <mv-paged-select
      [source]="source()"
      [chosen]="invitees.invited"
      [text]="invitees.searched"
      (textChange)="action.emit({ type: 'SEARCH', text: $event })"
      (add)="invite($event)"
      (remove)="action.emit({ type: 'LEAVE_OUT', accountIds: [$event] })"
    >
      <ng-container i18n="@@create_event_lib.participants">Participants</ng-container>
    </mv-paged-select>
    @if (invitees.isFull) {
      <p class="mv-error-note" role="alert" i18n="@@create_event_lib.participants.full">Maximum of {{ mostInCall }} participants allowed</p>
    }
    @if (invitees.error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <p class="hint" role="status">{{ invitees.hint }}</p>
    <div>
      <p class="hint">
        @if (invitees.hasLeftOut) {
          <ng-container i18n="@@create_event_lib.participants.hint.group"
            >You can add people from the group and from your contacts.</ng-container
          >
        } @else {
          <ng-container i18n="@@create_event_lib.participants.hint">You can add people from your contacts.</ng-container>
        }
      </p>
      <button matButton type="button" [disabled]="isLocked()" (click)="action.emit({ type: 'ADD_CONTACT' })">
        <ng-container i18n="@@chat_lib.dialog.add_contact.title">New contact</ng-container>
      </button>
      <kiv-contact-picker-device-contacts isInForm />
      @if (invitees.hasLeftOut) {
        <button matButton type="button" (click)="action.emit({ type: 'INVITE_ALL' })">
          <ng-container i18n="@@create_event_lib.participants.invite_all">Invite the whole group</ng-container>
        </button>
      } @else if (isGroup()) {
        <button matButton type="button" (click)="action.emit({ type: 'LEAVE_OUT', accountIds: invitees.members })">
          <ng-container i18n="@@create_event_lib.participants.choose_some">Invite only some of the group</ng-container>
        </button>
      }
    </div>
  `,
  styleUrl: './invitees.component.scss',
})
export class InviteesComponent {
  private readonly contacts = inject(ContactService);
  private readonly device = inject(DeviceContactService);

  readonly view = input.required<InviteesView>();
  /** The page cannot be left at the moment. */
  readonly isLocked = input(false);
  readonly action = output<InviteesEvent>();

  protected readonly mostInCall = MOST_IN_CALL;
  private readonly members = computed(() => this.view().members, { equal: isSameArray });
  protected readonly isGroup = computed(() => this.members().length > 1);

  protected readonly source = computed(() => {
    const members = this.members();
    const options = contactOptions(this.contacts, (words) =>
      combineLatest([this.contacts.contactModelArray(members, true), this.device.people]).pipe(
        map(([inChat, { array, status }]) => {
          const isOther = (it: KnownPerson) => !members.includes(it.accountId ?? '') && !('isMyself' in it && it.isMyself);
          const others = array.filter((it) => isOther(it) && isListed(it, words));
          return new StatusArray([...inChat.flatMap((it) => known(it) ?? []), ...others], status);
        }),
      ),
    );
    const isFixed = (id: string) => !this.isGroup() && members.includes(id);
    return {
      ...options,
      read: (ids: readonly string[]) => options.read(ids).pipe(map((found) => found.map((it) => it && { ...it, isFixed: isFixed(it.id) }))),
    };
  });

  protected invite(id: string): void {
    const entry = this.source().newPerson(id);
    this.action.emit(entry ? { type: 'INVITE_NEW', entry } : { type: 'INVITE', accountId: id });
  }
}
