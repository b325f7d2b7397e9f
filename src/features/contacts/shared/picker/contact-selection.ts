import { inject } from '@angular/core';
import { type AddressBookEntry, contactEntry } from '@repositories/contact/address-book-entry';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { BehaviorSubject, filter, mergeMap, type Observable, startWith, Subject, switchMap, take } from 'rxjs';
import { AddContactService } from '../create/add-contact.service';

/**
 * The people who are ticked in a contact picker. Whoever the user adds to the address book meanwhile is ticked too.
 *
 * A root service of the feature that picks holds it, as it must outlive the page on which a phone adds a contact. The picker's page
 * therefore starts anew only if the user has not come back to it:
 *
 *     readonly selection = new ContactSelection(); // needs an injection context
 *     if (!inject(HistoryService).hasReturned) this.shares.selection.reset();
 */
export class ContactSelection {
  private readonly newContacts = inject(AddContactService);
  private readonly current = new BehaviorSubject<readonly AddressBookEntry[]>([]);
  private readonly resets = new Subject<void>();

  /** In the order in which they were ticked. */
  readonly entries: Observable<readonly AddressBookEntry[]> = this.current;

  constructor() {
    const contacts = inject(ContactService);
    const added = contacts.added.pipe(
      mergeMap((accountIds) => accountIds),
      mergeMap((accountId) =>
        contacts.contactModel(accountId, true).pipe(
          filter((contact): contact is ContactModel => !!contact?.isNormal()),
          take(1),
        ),
      ),
    );
    this.resets
      .pipe(
        startWith(undefined),
        switchMap(() => added),
      )
      .subscribe((contact) => this.add(contactEntry(contact)));
  }

  get value(): readonly AddressBookEntry[] {
    return this.current.value;
  }

  /** Somebody who is ticked already stays at their place. */
  add(entry: AddressBookEntry): void {
    if (!this.value.some(({ uniqueId }) => uniqueId === entry.uniqueId)) this.current.next([...this.value, entry]);
  }

  remove({ uniqueId }: AddressBookEntry): void {
    this.current.next(this.value.filter((it) => it.uniqueId !== uniqueId));
  }

  /** Sends something to them, unless the user has blocked one of them. The outcome of a `UserAction`. */
  unlessBlocked<T>(send: () => Observable<T>): Observable<T | string> {
    return this.newContacts.unlessBlocked(this.value, send);
  }

  reset(entries: readonly AddressBookEntry[] = []): void {
    this.resets.next();
    this.current.next(entries);
  }
}
