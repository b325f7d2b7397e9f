import { inject, Injectable } from '@angular/core';
import { withoutLoss } from '@core/leaving/typed-text';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { type AddressBookEntry, contactEntry } from '@repositories/contact/address-book-entry';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { contactPerson } from '../contact-person';
import type { Filed } from '../letters/letter-rows';
import type { ContactSelection } from './contact-selection';

export interface ContactPickerParams {
  readonly selection?: ContactSelection;
}

export interface ContactPickerRow extends Filed {
  readonly contact: ContactModel;
  readonly person: PersonView;
}

export interface ContactPickerView {
  /** What the user searches for, as typed. */
  readonly text: string;
  readonly words: readonly string[];
  readonly rows: readonly ContactPickerRow[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  readonly selected: readonly AddressBookEntry[];
  /** Account ids. */
  readonly selectedIds: ReadonlySet<string | null>;
}

export type ContactPickerEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'TOGGLE'; readonly contact: ContactModel }
  | { readonly type: 'REMOVE'; readonly entry: AddressBookEntry }
  | { readonly type: 'ADD_CONTACT' | 'RETRY' };

@Injectable()
export class ContactPickerViewModel {
  private readonly contacts = inject(ContactService);
  private readonly directory = inject(DirectoryLibRouteService);
  private readonly state = new ViewState({ text: '' });
  private readonly people = this.contacts.ownContacts(true).pipe(
    map(({ array, isLoading, status }) => ({ people: array.map(rowOf), isLoading, hasFailed: status === 'ERROR' })),
    startWith({ people: [], isLoading: true, hasFailed: false }),
  );

  readonly params = new WidgetParams<ContactPickerParams>();
  readonly view: Observable<ContactPickerView> = this.params.changes.pipe(
    switchMap(({ selection }) => combineLatest([this.people, this.state, selection?.entries ?? of([])])),
    map(([{ people, ...loading }, { text }, selected]) => {
      const words = searchWords(text);
      const rows = people.filter(({ contact: { searchStr } }) => words.every((word) => searchStr.includes(word)));
      return { text, words, rows, ...loading, selected, selectedIds: new Set(selected.map(({ json }) => json.accountId)) };
    }),
  );

  handle(event: ContactPickerEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.state.update({ text: event.text });
      case 'TOGGLE':
        return this.toggle(contactEntry(event.contact));
      case 'REMOVE':
        return this.params.value.selection?.remove(event.entry);
      case 'ADD_CONTACT':
        this.state.update({ text: '' });
        return void withoutLoss(() => this.directory.gotoCreateContact()); // the selection outlives the page
      case 'RETRY':
        return this.contacts.retryList('');
    }
  }

  /** Shows all contacts again, so that the user can go on with the next person. */
  private toggle(entry: AddressBookEntry): void {
    const { selection } = this.params.value;
    const isSelected = selection?.value.some(({ uniqueId }) => uniqueId === entry.uniqueId);
    if (isSelected) selection?.remove(entry);
    else selection?.add(entry);
    this.state.update({ text: '' });
  }
}

function rowOf(contact: ContactModel): ContactPickerRow {
  return { contact, label: contact.label, person: contactPerson(contact) };
}
