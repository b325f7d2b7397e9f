/*
 * Combines the known people, the search text and an optional selection into the view of a contact
 * picker, and handles its events. The text lives in `state`, the ticked people in the selection
 * that comes with `params`. An event changes one of these or calls a service, and the new view
 * follows from the streams. Ticking, unticking and adding a contact also clear the text, which
 * brings the whole list back.
 */
import { inject, Injectable } from '@angular/core';
import { withoutLoss } from '@core/leaving/typed-text';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { type AddressBookEntry, contactEntry, typedEntry } from '@repositories/contact/address-book-entry';
import { ContactService } from '@repositories/contact/contact.service';
import { DeviceContactService, isListed, type KnownPerson } from '@repositories/contact/device-contact.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { contactPerson } from '../contact-person';
import { AddContactService } from '../create/add-contact.service';
import type { Filed } from '../letters/letter-rows';
import type { ContactSelection } from './contact-selection';

export interface ContactPickerParams {
  /**
   * Without it `selected` stays empty, REMOVE does nothing and TOGGLE only clears the search.
   */
  readonly selection?: ContactSelection;
}

/**
 * The inherited `label` is the letter of a listed person and "+" for the others.
 */
export interface ContactPickerRow extends Filed {
  readonly uniqueId: string;
  /** Undefined for somebody who is only in the phone's address book. */
  readonly accountId?: string;
  readonly isMyself: boolean;
  /**
   * Either an address book entry already, recognised by its `json`, or somebody from whom `toggle`
   * makes one.
   */
  readonly known: KnownPerson;
  readonly person: PersonView;
}

export interface ContactPickerView {
  /** What the user searches for, as typed. */
  readonly text: string;
  readonly words: readonly string[];
  readonly rows: readonly ContactPickerRow[];
  /** There are people who show only in a search. */
  readonly hasOthers: boolean;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  readonly selected: readonly AddressBookEntry[];
  /** As `uniqueId` of the rows. */
  readonly selectedIds: ReadonlySet<string>;
}

export type ContactPickerEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'TOGGLE'; readonly row: ContactPickerRow }
  | { readonly type: 'REMOVE'; readonly entry: AddressBookEntry }
  /** Somebody who is known already, or whose address the user may have typed. */
  | { readonly type: 'ADD_CONTACT'; readonly person?: KnownPerson }
  | { readonly type: 'RETRY' };

@Injectable()
export class ContactPickerViewModel {
  private readonly contacts = inject(ContactService);
  private readonly newContacts = inject(AddContactService);
  private readonly directory = inject(DirectoryLibRouteService);
  private readonly state = new ViewState({ text: '' });
  /**
   * combineLatest waits for each of its sources, so the initial value lets the view appear, as
   * loading, before the list has arrived.
   */
  private readonly people = inject(DeviceContactService).people.pipe(
    map(({ array, status }) => ({ people: array.map(rowOf), status })),
    startWith({ people: [], status: 'INITIAL' as const }),
  );

  readonly params = new WidgetParams<ContactPickerParams>();
  /**
   * Other params drop the streams of the previous selection. Without a selection, an empty list
   * stands in, as the view would otherwise never emit.
   */
  readonly view: Observable<ContactPickerView> = this.params.changes.pipe(
    switchMap(({ selection }) => combineLatest([this.people, this.state, selection?.entries ?? of([])])),
    map(([{ people, status }, { text }, selected]) => {
      const words = searchWords(text);
      // Without words `every` is true and isListed alone decides. With "adeyami ben" both words
      // must occur in `searchStr`, in any order.
      const rows = people.filter(({ known }) => isListed(known, words) && words.every((word) => known.searchStr.includes(word)));
      // Asked without words, so the answer does not change while the user types. The user does not
      // count as one of the others.
      const hasOthers = people.some(({ known, isMyself }) => !isMyself && !isListed(known));
      // Those who are still to come show only in a search.
      const isLoading = status === 'INITIAL' || (status === 'PARTIAL' && words.length > 0);
      // Compared by id, as a ticked entry can be another object than the one in the row.
      const selectedIds = new Set(selected.map(({ uniqueId }) => uniqueId));
      return { text, words, rows, hasOthers, isLoading, hasFailed: status === 'ERROR', selected, selectedIds };
    }),
  );

  handle(event: ContactPickerEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.state.update({ text: event.text });
      case 'TOGGLE':
        return this.toggle(event.row);
      case 'REMOVE':
        return this.params.value.selection?.remove(event.entry);
      case 'ADD_CONTACT':
        // The text is read here, before addContact clears it. If there is neither a person nor a
        // usable text, the default of addContact leaves the fields undefined.
        return this.addContact(event.person ?? typedEntry(this.state.value.text));
      case 'RETRY':
        return this.contacts.retryList('');
    }
  }

  private addContact({ firstName, lastName, email }: Partial<KnownPerson> = {}): void {
    this.state.update({ text: '' });
    void withoutLoss(() => this.directory.gotoCreateContact({ firstName, lastName, email })); // the selection outlives the page
  }

  /** Shows all contacts again, so that the user can go on with the next person. */
  private toggle({ uniqueId, accountId, known }: ContactPickerRow): void {
    const { selection } = this.params.value;
    // The selection holds address book entries only, so anybody else is converted first.
    const entry = 'json' in known ? known : contactEntry(known);
    const isSelected = selection?.value.some((it) => it.uniqueId === uniqueId);
    if (isSelected) selection?.remove(entry);
    else {
      selection?.add(entry);
      // The tick shows without waiting for this answer and is taken back if the person is blocked.
      // Somebody who is only in the phone has no account to ask about.
      if (accountId) this.newContacts.isBlocked({ accountId }).subscribe((isBlocked) => isBlocked && selection?.remove(entry));
    }
    this.state.update({ text: '' });
  }
}

function rowOf(known: KnownPerson): ContactPickerRow {
  const { accountId } = known;
  const label = isListed(known) ? known.label : '+'; // the others follow, under a sign of their own
  // Built from the account id, in the form that ticked contacts have too, so that `selectedIds`
  // matches the rows.
  const uniqueId = 'json' in known ? known.uniqueId : `contact-${accountId}`;
  // Not every kind of KnownPerson has `isMyself`, so its presence is tested first and its absence
  // counts as false.
  return { known, uniqueId, accountId, isMyself: 'isMyself' in known && known.isMyself, label, person: contactPerson(known) };
}
