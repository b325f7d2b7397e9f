/*
 * Joins the participants of an event and the user's contacts into one list from which people are
 * chosen. New params start a fresh set of streams, which are combined into one view and read the
 * text and the choice from a shared state. Events come back through handle(), which changes that
 * state, so the view follows by itself. A choice by the user also goes out on changes, while a
 * value set through reset() does not. Without a login there is neither a search for participants
 * nor a list of own contacts.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { isSameArray } from '@core/values/same-array';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { contactPerson } from '@features/contacts/shared/contact-person';
import { CreateContactDialogComponent } from '@features/contacts/shared/create/create-contact-dialog.component';
import type { Filed } from '@features/contacts/shared/letters/letter-rows';
import { attendanceBadge } from '@features/participants/shared/attendance-badge';
import { typedEntry } from '@repositories/contact/address-book-entry';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { type Participants, ParticipantsService } from '@repositories/contact/participants.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import type { Course } from '@repositories/organization/course';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import type { ChosenPerson } from '@ui-kit/people/chosen-people.component';
import type { PersonBadge, PersonView } from '@ui-kit/people/person.component';
import { combineLatest, distinctUntilChanged, map, type Observable, of, scan, startWith, Subject, switchMap, throttleTime } from 'rxjs';

/** Participants by their profile ids, and others by their account ids, in the order in which they were chosen. */
export interface ChosenPeople {
  readonly profiles: readonly string[];
  readonly accounts: readonly string[];
}

export const nobody: ChosenPeople = { profiles: [], accounts: [] };

/**
 * The kind is also the key of the list in ChosenPeople that holds the id, so chosen[kind] finds
 * the right list without telling the cases apart.
 */
interface PersonRef {
  readonly kind: keyof ChosenPeople;
  readonly id: string;
}

interface Candidate extends Filed, PersonRef {
  readonly sortProperty: string;
  readonly person: PersonView;
  /** How they take part in the event. */
  readonly badge?: PersonBadge;
  /** Is not in the event yet. */
  readonly isPending: boolean;
}

export interface PersonRow extends Candidate {
  readonly isChosen: boolean;
}

export interface PeoplePickerView {
  /** People who have come by an edit link see nobody of the event, and add their colleagues by e-mail address. */
  readonly isSearchable: boolean;
  readonly text: string;
  readonly words: readonly string[];
  readonly rows: readonly PersonRow[];
  /**
   * Participants first, then accounts. Whoever is chosen but not loaded yet is left out, so this
   * can be shorter than the value of the form.
   */
  readonly chosen: readonly (ChosenPerson & PersonRef)[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

export type PeoplePickerEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'TOGGLE'; readonly person: PersonRef; readonly isChosen: boolean }
  | { readonly type: 'ADD_CONTACT' | 'LOAD_MORE' | 'RETRY' };

const SEARCH_PAUSE_MS = 500;
const PAGE_SIZE = 50;
/**
 * Takes the place of a list that is not asked for. Its status is complete, as nothing more will
 * come.
 */
const none = new StatusArray<never>([], 'COMPLETE');

@Injectable()
export class PeoplePickerViewModel {
  private readonly contacts = inject(ContactService);
  private readonly participations = inject(ParticipantsService);
  private readonly profiles = inject(OrgProfileService);
  private readonly searches = inject(OrgProfileSearchService);
  private readonly organizations = inject(OrganizationService);
  private readonly dialogs = inject(DialogService);
  private readonly login = inject(LoginService);
  private readonly isSearchable = this.login.isLoggedIn();

  readonly params = new WidgetParams<{
    readonly orgId: string;
    /** Offers only the user's contacts, and no participants. */
    readonly onlyContacts: boolean;
  }>();
  private readonly state = new ViewState({ text: '', chosen: nobody });
  private readonly choices = new Subject<ChosenPeople>();
  private readonly text = this.state.select('text');
  private search?: ReturnType<OrgProfileSearchService['searchBuilder']>;

  /** Emits when the user has chosen somebody, or taken somebody out. */
  readonly changes: Observable<ChosenPeople> = this.choices;
  /** The user has typed something, and chosen nobody since. */
  hasOpenSearch = false;

  /**
   * combineLatest is silent until each source has emitted, so ownContacts() and course() start
   * with a value of their own. switchMap drops the streams of the previous params; the text and
   * the choice stay, as they live in the state.
   */
  readonly view: Observable<PeoplePickerView> = this.params.changes.pipe(
    switchMap(({ orgId, onlyContacts }) =>
      combineLatest({
        state: this.state,
        onlyContacts: of(onlyContacts),
        found: onlyContacts || !this.isSearchable ? of(none) : this.participants(orgId),
        members: this.members(orgId),
        contacts: this.ownContacts(),
        known: this.knownAccounts(onlyContacts),
        joined: onlyContacts || !this.isSearchable ? of(undefined) : this.joined(orgId),
        course: this.course(orgId),
      }),
    ),
    map(({ state: { text, chosen }, onlyContacts, found, members, contacts, known, joined, course }) => {
      const words = searchWords(text);
      const isFitting = fitsTo(text);
      // The results of the last search show until those of this one are there.
      const participants = this.isSearchable ? (found.isStatusInitial ? found.array.filter(isFitting) : found.array) : members;
      // Whoever is listed as a participant must not show again as a contact, except when chosen by
      // account: that row has to stay so that it can be taken out.
      const inEvent = new Set([...participants, ...members].map(({ accountId }) => accountId));
      // One entry for each account: contacts a and b with known accounts b and c give a, b, c,
      // where b keeps its first place but has the model from the known accounts.
      const fitting = [...new Map([...contacts.array, ...known.values()].map((it) => [it.accountId, it])).values()].filter(
        (it) => it.isNormal() && isFitting(it) && (!inEvent.has(it.accountId) || chosen.accounts.includes(it.accountId)),
      );
      // A chosen account stays a contact row even after the person has joined. Its id is in
      // chosen.accounts, so as a participant row it would look as if it were not chosen.
      const asParticipant = ({ accountId }: ContactModel) => (chosen.accounts.includes(accountId) ? undefined : joined?.get(accountId));
      const candidates = inOrder(
        [...participants, ...fitting.flatMap((it) => asParticipant(it) ?? [])].map((it) => participant(it, course)),
        fitting.filter((it) => !asParticipant(it)).map((it) => contact(it, !onlyContacts && !joined?.get(it.accountId))),
        { isSearch: !!words.length, isComplete: !found.isLoading },
      );
      const invited = chosen.accounts.flatMap((id) => known.get(id) ?? []).filter((it) => it.isNormal());
      return {
        isSearchable: this.isSearchable,
        text,
        words,
        rows: candidates.map((it) => ({ ...it, isChosen: chosen[it.kind].includes(it.id) })),
        chosen: [
          ...members
            .filter(({ profileId }) => chosen.profiles.includes(profileId))
            .map((it) => ({ ...it, ...participant(it), uniqueId: it.profileId, nameOrEmail: it.fullName })),
          ...invited.map((it) => ({ ...it, ...contact(it, !onlyContacts), uniqueId: `account-${it.accountId}` })),
        ],
        isLoading: found.isLoading || contacts.isLoading,
        hasFailed: found.status === 'ERROR' || contacts.status === 'ERROR',
      };
    }),
  );

  /** For the value that the form sets. */
  reset(chosen: ChosenPeople): void {
    // Does not emit on changes, so the form does not get its own value back as if the user had
    // chosen it.
    this.state.update({ chosen });
  }

  handle(event: PeoplePickerEvent): void {
    switch (event.type) {
      case 'SEARCH':
        this.hasOpenSearch = !!event.text.trim();
        return this.state.update({ text: event.text });
      case 'TOGGLE':
        this.hasOpenSearch = false;
        return this.choose(event.person, event.isChosen);
      case 'ADD_CONTACT':
        return this.addContact();
      case 'LOAD_MORE':
        return this.search?.more();
      case 'RETRY':
        // hasFailed does not tell which of the two lists has failed, so both are asked again.
        this.contacts.retryList('');
        return this.search?.more();
    }
  }

  private choose({ kind, id }: PersonRef, isChosen: boolean): void {
    const { chosen } = this.state.value;
    const others = chosen[kind].filter((it) => it !== id);
    // With a and b chosen, choosing a again leaves 1 of 2 entries in others. Nothing is emitted
    // then, and a keeps its place instead of moving to the end.
    if (isChosen && others.length < chosen[kind].length) return;
    const changed = { ...chosen, [kind]: isChosen ? [...others, id] : others };
    this.state.update({ chosen: changed });
    this.choices.next(changed);
  }

  private addContact(): void {
    // Has to be read before the next step clears the text. A text that gives no entry opens the
    // dialog without a name or an address.
    const { firstName, lastName, email } = typedEntry(this.state.value.text) ?? {};
    this.handle({ type: 'SEARCH', text: '' });
    const dialog = this.dialogs.open<unknown, string>(CreateContactDialogComponent, { data: { firstName, lastName, email } });
    // Closing the dialog without an id chooses nobody. A new contact is chosen by its account id,
    // for which knownAccounts() then gets the model.
    dialog.afterClosed().subscribe((id) => id && this.choose({ kind: 'accounts', id }, true));
  }

  private participants(orgId: string): Observable<StatusArray<OrgProfileProjection>> {
    const search = (this.search = this.searches.searchBuilder(orgId, 'form-person-list-search'));
    // The first text goes out at once, later ones at most every 500 ms, and the last one is not
    // lost: after a quiet spell, "a" at 0 ms, "an" at 100 and "ann" at 300 search for "a" at 0 and
    // "ann" at 500. A space added at the end starts no new search, because the text is trimmed
    // before it is compared.
    return this.text.pipe(
      throttleTime(SEARCH_PAUSE_MS, undefined, { leading: true, trailing: true }),
      map((text) => text.trim()),
      distinctUntilChanged(),
      switchMap((text) => search.start({ text, limit: PAGE_SIZE })),
    );
  }

  private ownContacts(): Observable<StatusArray<ContactModel>> {
    return this.isSearchable ? this.contacts.ownContacts(true).pipe(startWith(StatusArray.makeInitial<ContactModel>())) : of(none);
  }

  /**
   * Who of the chosen accounts, and of the contacts that fit the text, is in the event. The search for participants does not know their
   * addresses.
   */
  private joined(orgId: string): Observable<Participants> {
    // The state emits with each letter typed, so an unchanged list of ids is held back before it
    // causes another request.
    return combineLatest([this.state, this.ownContacts()]).pipe(
      map(([{ text, chosen }, { array }]) => {
        // Without a text only the chosen accounts are looked up, and not the whole address book.
        const fitting = text.trim() ? array.filter(fitsTo(text)) : [];
        return [...new Set([...chosen.accounts, ...fitting.map(({ accountId }) => accountId)])];
      }),
      distinctUntilChanged<readonly string[]>(isSameArray),
      switchMap((ids) => this.participations.participants(orgId, ids)),
    );
  }

  /** Undefined until the event is there. */
  private course(orgId: string): Observable<Course | undefined> {
    return this.organizations.organizationModel(orgId, true).pipe(
      map((it) => (it?.isNormal() ? it.course : undefined)),
      startWith(undefined),
      distinctUntilChanged(),
    );
  }

  /** The participants who are or were chosen. */
  private members(orgId: string): Observable<readonly OrgProfileProjection[]> {
    // Somebody just taken out is still loaded. Without the search the participant rows are made of
    // these people, so they can be chosen again.
    return this.everChosen('profiles').pipe(
      switchMap((ids) => this.profiles.orgProfileProjectionArray(OrgProfileId.addCommonOrgId(orgId, ids), true)),
      map((found) => found.filter((it) => !!it?.isNormal()) as readonly OrgProfileProjection[]),
    );
  }

  /** Those on offer who need not be in the user's address book: whoever is or was chosen, and for the staff the user. */
  private knownAccounts(onlyContacts: boolean): Observable<ReadonlyMap<string, ContactModel>> {
    const own = onlyContacts ? undefined : this.login.accountId();
    return this.everChosen('accounts', own ? [own] : []).pipe(switchMap((ids) => this.contacts.contactMap(ids, true)));
  }

  /**
   * The set only grows, so an equal size means equal content: choosing a, then a and b, then b
   * alone gives the sizes 1, 2 and 2, and the last is not emitted. A new subscription starts again
   * from the present choice and the others.
   */
  private everChosen(kind: keyof ChosenPeople, others: readonly string[] = []): Observable<readonly string[]> {
    return this.state.select('chosen').pipe(
      scan((known, chosen) => new Set([...known, ...chosen[kind]]), new Set(others)),
      distinctUntilChanged((before, now) => before.size === now.size),
      map((ids) => [...ids]),
    );
  }
}

/**
 * Each word has to occur somewhere in searchStr, in whatever order. With no words everybody fits.
 */
function fitsTo(text: string): (person: { readonly searchStr: string }) => boolean {
  const words = searchWords(text);
  return ({ searchStr }) => words.every((word) => searchStr.includes(word));
}

function participant(profile: OrgProfileProjection, course?: Course): Candidate {
  const { profileId, label, sortProperty } = profile;
  const badge = course && attendanceBadge(profile, course);
  return { kind: 'profiles', id: profileId, label, sortProperty, person: profile, badge, isPending: false };
}

function contact(model: ContactModel, isPending: boolean): Candidate {
  const { accountId, label, sortProperty } = model;
  return { kind: 'accounts', id: accountId, label, sortProperty, person: contactPerson(model), isPending };
}

/**
 * By name. Contacts wait until the participants before them in the alphabet are loaded, so that nobody comes in between later. What a
 * search finds has an order of its own, without letters.
 */
function inOrder(
  participants: readonly Candidate[],
  contacts: readonly Candidate[],
  { isSearch, isComplete }: { readonly isSearch: boolean; readonly isComplete: boolean },
): readonly Candidate[] {
  if (isSearch) return [...contacts, ...participants].map((it) => ({ ...it, label: '' }));
  // Takes for granted that the participants come sorted by the same key, so that the last one
  // marks how far the list has been loaded.
  const last = participants.at(-1);
  // With participants loaded as far as Miller, the contact Adams shows and Young is held back
  // until the list is complete. While no participant is loaded, last is undefined and all contacts
  // wait.
  const reached = contacts.filter((it) => isComplete || (last && byPersonSortKey(it, last) < 0));
  return [...participants, ...reached].sort(byPersonSortKey);
}
