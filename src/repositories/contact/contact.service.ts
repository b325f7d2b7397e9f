import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, map, type Observable, of, Subject, switchMap } from 'rxjs';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { NO_ACCOUNT_ID } from '../chat/chat.api';
import { byPersonSortKey } from '../org-profile/person';
import type { AddressBookEntry } from './address-book-entry';
import { readContact } from './read-contact';
import { type AcceptContactRequest, contactApi } from './contact.api';

/** Other accounts, and the user's address book. */
@Injectable({ providedIn: 'root' })
export class ContactService extends entityService({
  name: 'contact',
  id: plainId,
  api: contactApi,
  empty: { accountId: '' },
  model: readContact,
  sort: byPersonSortKey,
  readRequest: (accountIdList) => ({ accountIdList }),
  pageSize: 100,
  firstCursor: '',
  isListPartial: true,
  builtIn: [{ accountId: NO_ACCOUNT_ID, lastName: $localize`:@@contact.anonymous:Anonymous` }],
  reloadOn: [MessageType.CONTACT_CHANGE, ({ accountIds }: { readonly accountIds: readonly string[] }) => accountIds],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly additions = new Subject<readonly string[]>();

  /** The account ids of those whom the user adds to the address book from now on. */
  readonly added: Observable<readonly string[]> = this.additions;

  /** The user's address book, and all other contacts that have been loaded. */
  allContacts(load: boolean): Observable<StatusArray<ContactModel>> {
    return this.list('', load).pipe(map((contacts) => contacts.filter(({ accountId }) => accountId !== NO_ACCOUNT_ID)));
  }

  ownContacts(load: boolean): Observable<StatusArray<ContactModel>> {
    return this.allContacts(load).pipe(map((contacts) => contacts.filter(({ isOwn }) => isOwn)));
  }

  /** False if there is no such account, undefined if that could not be found out. */
  byEmail(email: string): Observable<ContactModel | false | undefined> {
    return this.allContacts(false).pipe(
      map(({ array }) => array.find((contact) => contact.email === email)),
      distinctUntilChanged(),
      switchMap((contact) => (contact ? of(contact) : this.readByEmail(email))),
    );
  }

  private readByEmail(email: string): Observable<ContactModel | false | undefined> {
    return this.http.post(contactApi.readEmail, { emailList: [email] }).pipe(
      map((reply) => {
        if (!reply.success) return undefined;
        const [found] = Object.values(reply.contactById);
        const [contact] = found?.success ? this.put('', [found.model], reply) : [];
        return contact ?? false;
      }),
    );
  }

  /** Adds people to the address book, and takes accounts out of it. */
  manage(add: readonly AddressBookEntry[], remove: readonly string[] = []) {
    const contacts = { add: add.map(({ json }) => json), remove };
    return followMutation(this.http.post(contactApi.manage, { contacts }, 'contacts'), (changed) => {
      this.reload([...changed.add, ...changed.remove]);
      this.additions.next(changed.add);
      return { add: changed.add, remove: changed.remove };
    });
  }

  acceptRequest(request: AcceptContactRequest) {
    return followMutation(this.http.post(contactApi.accept, request, 'contacts'), (reply) => ({
      contact: this.put('', [reply.contact], reply)[0]!,
      profileId: reply.profileId,
    }));
  }
}

export type ContactModel = ModelOf<ContactService>;
