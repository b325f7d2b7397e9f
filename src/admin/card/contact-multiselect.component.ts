/*
 * A form control that holds account ids and draws them with a paged select. Its option source
 * merges the user's contacts with the participants found in the event, leaves out who is chosen
 * already, and looks up names for the chosen ids. What the user picks goes through choose(): an
 * account id enters the value at once, an e-mail address only after the backend has added the
 * contact. The signal accountIds is the one state behind chips, options and form value;
 * writeValue() sets it from the form, change() sets it and tells the form.
 */
import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { OrgAccountId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { known } from '@core/store/absence';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { searchWords } from '@core/values/search-text';
import { UserAction } from '@core/view-model/user-action';
import { calledFirst, contactOptions } from '@features/contacts/shared/contact-options';
import { AddContactService, addRefusal } from '@features/contacts/shared/create/add-contact.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { fixedOptions, type OptionSource, searchedOptions, type SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { PagedSelectComponent } from '@ui-kit/controls/paged-select/paged-select.component';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { combineLatest, map, of } from 'rxjs';
import { adminAgencyId } from '../frame/admin-agency';
import { adminOrgId } from '../frame/admin-org-id';

/** Nobody looks through a long list of names; typing some letters is quicker. */
const longestList = 15;

/** People chosen from the user's contacts and from the event, or added by e-mail address: a form control of account ids. */
@Component({
  selector: 'form-contact-multiselect', // eslint-disable-line @angular-eslint/component-selector
  imports: [PagedSelectComponent],
  template: `
    <mv-paged-select
      placeholder="Enter name or email"
      i18n-placeholder="@@org_admin.contact_select.placeholder"
      [attr.aria-busy]="adding().inProgress"
      [source]="source()"
      [chosen]="accountIds()"
      [isDisabled]="isDisabled()"
      [text]="text()"
      (textChange)="type($event)"
      (add)="choose($event)"
      (remove)="remove($event)"
      >{{ label() }}</mv-paged-select
    >
    @if (adding().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ContactMultiselectComponent), multi: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactMultiselectComponent extends ValueAccessor<readonly string[]> {
  readonly label = input.required<string>();
  /** An account that is not offered. */
  readonly without = input('');
  /** The event that names the chosen people. Agencies, whose pages belong to no event, say which one they edit. */
  readonly orgId = input(adminAgencyId() ? '' : adminOrgId());
  /** The event's participants are offered, too. Only its organisers can search them. */
  readonly isOrganiser = input(true);

  private readonly contacts = inject(ContactService);
  private readonly orgContacts = inject(OrgContactService);
  private readonly profiles = inject(OrgProfileSearchService);
  private readonly newContacts = inject(AddContactService);
  private readonly action = new UserAction();

  protected readonly accountIds = signal<readonly string[]>([]);
  /**
   * As an observable, so that an open list of options is worked out again as soon as somebody is
   * chosen or removed.
   */
  private readonly chosen = toObservable(this.accountIds);
  /** The user is in nobody's search. */
  private readonly user = this.contacts.contactModel(inject(LoginService).accountId() ?? '', true);
  /**
   * The user's model is loaded along with the contacts but dropped from the result. Its arrival
   * emits the contacts once more, so that the options can then take the user into account.
   */
  private readonly known = contactOptions(this.contacts, () =>
    combineLatest([this.contacts.allContacts(true), this.user]).pipe(map(([contacts]) => contacts)),
  );
  /**
   * Kept here and not left to the select, because choose() empties it only after an address was
   * added.
   */
  protected readonly text = signal('');
  protected readonly adding = toSignal(this.action.state, { requireSync: true });

  /**
   * Profiles without an account get an empty label, by which the search below drops them. Without
   * an event, or for somebody who may not search it, the list is empty and the contacts remain the
   * only source.
   */
  private readonly people = computed((): Pick<OptionSource<string>, 'search' | 'more'> =>
    this.orgId() && this.isOrganiser()
      ? searchedOptions(this.profiles.searchBuilder(this.orgId(), 'admin-contact-select'), {}, ({ accountId = '', fullName, photo }) => ({
          id: accountId,
          label: accountId && fullName,
          photo,
        }))
      : fixedOptions([]),
  );

  protected readonly source = computed(() => this.sourceOf(this.orgId(), this.people()));

  /**
   * Assigned after the computed signal that calls it, which works because a computed signal runs
   * only when it is first read.
   */
  private readonly sourceOf = (orgId: string, people: Pick<OptionSource<string>, 'search' | 'more'>): OptionSource<string> => ({
    search: (text) =>
      combineLatest([this.known.search(text), people.search(text), this.chosen]).pipe(
        map(([known, found, chosen]) => {
          // Somebody who is both a contact and a participant is offered once, as the contact.
          const ids = new Set(known.array.map(({ id }) => id));
          const people = [
            ...known.array.filter((it) => !it.isPending),
            ...found.array.filter(({ id, label }) => label && !ids.has(id)),
          ].filter(({ id }) => !chosen.includes(id) && id !== this.without());
          // Sorting has to come before the cut. If 20 contacts match by address and one
          // participant by name, that participant is number 21 and would otherwise be lost.
          const options = calledFirst(people, ({ label }) => label, searchWords(text)).slice(0, longestList);
          // The pending entry stands for a typed address that is no contact yet; its id is the
          // address. It was left out above and is appended after the cut, so 15 people cannot push
          // it out, and the list can have 16 entries.
          const added = known.array.find((it) => it.isPending);
          if (added) options.push({ ...added, label: $localize`:@@org_admin.contact_select.add:Add ${added.id}:email:` });
          // While the event's search is INITIAL, so is the whole, whatever the state of the
          // contacts. A list of 15 or more counts as COMPLETE even if the sources have further
          // people.
          const status = found.status === 'INITIAL' ? 'INITIAL' : combinedStatus(known.status, found.status);
          return new StatusArray(options, options.length >= longestList ? 'COMPLETE' : status);
        }),
      ),
    more: () => {
      this.known.more();
      people.more();
    },
    // Both arrays run parallel to the ids. Without an event the second is empty, so only the own
    // contact is passed on; an undefined entry would otherwise count as one of the models.
    read: (ids) =>
      combineLatest([
        this.contacts.contactModelArray(ids, true),
        orgId ? this.orgContacts.orgContactModelArray(OrgAccountId.addCommonOrgId(orgId, ids), true) : of([]),
      ]).pipe(map(([own, ofEvent]) => ids.map((id, i) => optionOf(id, orgId ? [own[i], ofEvent[i]] : [own[i]])))),
  });

  /**
   * Does not call onChange, as the value comes from the form itself. Angular passes null when a
   * control without a default is reset.
   */
  writeValue(accountIds: readonly string[] | null): void {
    this.accountIds.set(accountIds ?? []);
  }

  protected type(text: string): void {
    this.text.set(text);
    this.action.clearError();
  }

  /**
   * Only an address yields an entry here; any other id is taken as an account id. If the backend
   * refuses, neither text nor value changes, so the address can be corrected or sent again.
   */
  protected choose(id: string): void {
    const entry = this.known.newPerson(id);
    if (!entry) return this.change([...this.accountIds(), id]);
    this.action.run(() => this.newContacts.add(entry), {
      done: ({ model }) => {
        this.type('');
        // The ids are read when the answer arrives, so choices made in the meantime are kept. The
        // set prevents a duplicate if the added account was chosen already: ['B'] and ['agnes']
        // give ['B', 'agnes'].
        this.change([...new Set([...this.accountIds(), ...model.add])]);
      },
      refused: addRefusal,
    });
  }

  protected change(accountIds: readonly string[]): void {
    this.accountIds.set(accountIds);
    this.onChange?.(accountIds);
  }

  protected remove(accountId: string): void {
    this.change(this.accountIds().filter((it) => it !== accountId));
  }
}

/** Organisers also see people who are not their contacts. */
function optionOf(
  id: string,
  models: readonly (Pick<ContactModel, 'isNormal' | 'isSpecialNetwork' | 'nameOrEmail' | 'photo'> | undefined)[],
): SelectOption<string> | undefined {
  // The order of the models decides: the user's own contact goes before the event's.
  const person = models.find((it) => it?.isNormal());
  if (person) return { id, label: person.nameOrEmail, photo: person.photo };
  // An empty label means that all lookups have ended without a usable person; undefined, that at
  // least one is still open.
  return models.every(known) ? { id, label: '' } : undefined;
}
