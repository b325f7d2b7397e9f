/*
 * Checks title, second line and picture of chat headers, and the names of chats, with the store
 * answering from a table of records. headerOf sets up the TestBed and reads one header; namesOf
 * uses that same TestBed, so a test has to call headerOf first. Time is faked in every test, and
 * both helpers move it on by a second before they look at what has arrived.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { MenuService } from '@navigation/menu/menu.service';
import { ChatService } from '@repositories/chat/chat.service';
import { contactApi } from '@repositories/contact/contact.api';
import { PresenceService } from '@repositories/contact/presence.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { eventApi } from '@repositories/event/event.api';
import { fullProfileApi } from '@repositories/full-profile/full-profile.api';
import { groupApi } from '@repositories/group/group.api';
import { orgProfileApi } from '@repositories/org-profile/org-profile.api';
import { profileApi } from '@repositories/org-profile/profile.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { BehaviorSubject, of } from 'rxjs';
import { type ChatHeader, ChatHeaderService } from './chat-header.service';
import { ChatNameService } from './chat-name.service';

/**
 * Shared by several records of the same person. The event profile overrides the first name with
 * "Dr Ada", so a title shows which record it was taken from.
 */
const ada = { firstName: 'Ada', lastName: 'Berg', photo: 'ada.png' };
interface Records {
  /**
   * The parts of an api that the fake answer needs: the url to recognise a request, the field that
   * holds a model's id, and the field that holds the models by id.
   */
  readonly api: { readonly names: { readonly id: string; readonly byId: string }; readonly read: { readonly url: string } };
  readonly models: Readonly<Record<string, object>>;
}
/**
 * An id that is missing here is answered with NOT_FOUND. That makes the contact "ghost", the
 * exhibitor "left" and the organization "gone" unreadable.
 */
const records: readonly Records[] = [
  {
    api: contactApi,
    models: {
      me: { firstName: 'Mia', lastName: 'Ruiz' },
      ada: { ...ada, email: 'ada@home.test' },
      ben: { firstName: 'Ben', email: 'ben@home.test' },
      cleo: { firstName: 'Cleo' },
      mail: { email: 'mail@home.test' },
    },
  },
  { api: orgProfileApi, models: { adaProfile: { ...ada, firstName: 'Dr Ada', jobTitle: 'Pilot', companyName: 'Quayline', tickets: [] } } },
  { api: profileApi, models: { adaProfile: { ...ada, accountId: 'ada' }, benProfile: { firstName: 'Ben', accountId: 'ben' } } },
  { api: groupApi, models: { night: { name: 'Night shift', admins: [] } } },
  {
    api: eventApi,
    models: {
      talk: { name: 'Cold chains', eventType: 'LECTURE', creator: 'ada' },
      off: { name: 'Night trams', eventType: 'LECTURE', creator: 'ada', eventState: 'CANCELED' },
    },
  },
  { api: vendorApi, models: { quay: { name: 'Quayline', photo: 'quay.svg', staff: ['benProfile', 'adaProfile'] } } },
  { api: organizationApi, models: { expo: { name: 'Expo', logo: 'expo.svg' } } },
];

/**
 * Of the default members, "ghost" has no record and "mail" has an address but no name, which is
 * why the group's second line is just "Mia Ruiz, Ada Berg".
 */
async function headerOf(chatId: string, orgId?: string, members = ['me', 'ada', 'ghost', 'mail']): Promise<ChatHeader> {
  // Plays the server for the store. Full profiles are answered apart, because their answer is a
  // single record and not a map by id.
  const answer = ({ url }: { readonly url: string }, request: object) => {
    if (url === fullProfileApi.read.url) {
      // Looks for the names anywhere in the request, so "ben" and "benProfile" both match.
      // Everybody else has no full profile.
      const isClerk = /ben|cleo/.test(JSON.stringify(request));
      return isClerk
        ? { success: true, ...request, mtime: 1, jobTitle: 'Clerk', companyName: 'Elmsund' }
        : { success: false, reason: 'NOT_FOUND' };
    }
    // A request to an api that is not in the table fails here, since there is nothing to
    // destructure.
    const { api, models } = records.find((it) => it.api.read.url === url)!;
    // Takes the first array in the request as the ids, whatever its field is called; without one
    // the answer holds no models.
    const ids: readonly string[] = Object.values(request).find((it) => Array.isArray(it)) ?? [];
    // Each id succeeds or fails by itself: contacts "ada" and "ghost" give one model and one
    // NOT_FOUND, inside an answer that is successful as a whole.
    const found = ids.map((id) => {
      const model = models[id];
      return [id, model ? { success: true, model: { [api.names.id]: id, mtime: 1, ...model } } : { success: false, reason: 'NOT_FOUND' }];
    });
    return { success: true, [api.names.byId]: Object.fromEntries(found) };
  };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(answer),
      { provide: LoginService, useValue: { accountId: () => 'me', profileId: () => 'myProfile', isLoggedIn: () => true } },
      { provide: MenuService, useValue: { orgId: of(orgId) } },
      { provide: ChatService, useValue: { chatModel: () => of({ members, isNormal: () => true }) } },
      {
        provide: PresenceService,
        useValue: {
          // Ben comes first in the exhibitor's staff but cannot be reached, so a test that expects
          // Ada shows that reachability counts and not the order.
          isReachableChat: () =>
            of(
              new Map([
                ['benProfile', false],
                ['adaProfile', true],
              ]),
            ),
        },
      },
      { provide: ProfileIdResolverService, useValue: { profileId: (accountId: string) => of(`${accountId}Profile`) } },
    ],
  });
  // Each emission overwrites the last, so the test sees the header as it stands after the waiting
  // time, not the steps on the way.
  let header!: ChatHeader;
  TestBed.inject(ChatHeaderService)
    .header(ChatId.parse(chatId))
    .subscribe((it) => (header = it));
  // The async variant also lets promises settle between timers, which a chain of dependent reads
  // needs.
  await vi.advanceTimersByTimeAsync(1_000);
  return header;
}

// Has to happen before anything subscribes: timers started on the real clock would not move with
// the faked one.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// The columns are description, chat id, current event, title, second line and picture. Rows with
// the same chat id differ by the event: Ada's second line is "Pilot, Quayline" at "expo" but her
// address without an event. An event other than the current one is put in front, as in "Expo · Ada
// Berg", unless it cannot be read, as with "gone".
it.each([
  ['a person in the same event', 'PAIR-ada-me', 'expo', 'Ada Berg', 'Pilot, Quayline', 'ada.png'],
  ['a person outside', 'PAIR-ada-me', undefined, 'Ada Berg', 'ada@home.test', 'ada.png'],
  ['a person outside whose address is not known', 'PAIR-cleo-me', undefined, 'Cleo', 'Clerk, Elmsund', 'people/anybody.svg'],
  ['a person without a name', 'PAIR-mail-me', undefined, 'mail@home.test', undefined, 'people/anybody.svg'],
  ['nobody who can be read', 'PAIR-ghost-me', undefined, 'Unknown person', undefined, 'kiv-contact-filled'],
  ['oneself', 'PAIR-me-me', 'expo', 'Notes', undefined, 'kiv-notes'],
  ['a profile in the event', 'PROFILE-adaProfile-myProfile', 'expo', 'Dr Ada Berg', 'Pilot, Quayline', 'ada.png'],
  ['a profile that is not in the event', 'PROFILE-benProfile-myProfile', 'expo', 'Ben', 'Clerk, Elmsund', 'people/anybody.svg'],
  ['a group', 'GROUP-night', 'expo', 'Night shift', 'Mia Ruiz, Ada Berg', 'kiv-community-filled'],
  ['a session', 'LECTURE-expo-talk', 'expo', 'Cold chains', 'Created by Ada Berg', 'kiv-clock-filled'],
  ['a session that was cancelled', 'LECTURE-expo-off', 'expo', 'Night trams', 'Cancelled', 'kiv-clock-filled'],
  ['a meeting', 'EVENT-talk', undefined, 'Cold chains', 'Created by Ada Berg', 'kiv-calendar-filled'],
  ['a session of another event', 'LECTURE-expo-talk', 'forum', 'Cold chains', 'Expo · Created by Ada Berg', 'kiv-clock-filled'],
  ['an exhibitor', 'VENDOR_USER-expo-quay-me', 'expo', 'Quayline', 'Ada Berg', 'quay.svg'],
  ['an exhibitor of another event', 'VENDOR_USER-expo-quay-me', 'forum', 'Quayline', 'Expo · Ada Berg', 'quay.svg'],
  ['an exhibitor of an event that is gone', 'VENDOR_USER-gone-quay-me', 'forum', 'Quayline', 'Ada Berg', 'quay.svg'],
  ['a visitor, as the exhibitor sees it', 'VENDOR_USER-expo-quay-ada', 'expo', 'Ada Berg', 'Quayline', 'ada.png'],
  ['a whole event', 'ORGA-expo', 'expo', 'Expo', undefined, 'expo.svg'],
  ['a post', 'POST-expo-post', 'expo', '', undefined, 'kiv-post-filled'],
])('The header of a chat with %s', async (_, chatId, orgId, title, secondLine, picture) => {
  const header = await headerOf(chatId, orgId);
  // A picture is either a symbol or an image with a url; this folds both into the one column of
  // the table.
  const shown = header.picture?.kind === 'SYMBOL' ? header.picture.icon : header.picture?.url;
  expect([header.title, header.secondLine, shown]).toEqual([title, secondLine, picture]);
});

// The user is the sole member here, so the names must come from the staff: adaProfile is reachable
// and belongs to the account "ada".
it('names the staff who can be reached in the chat with an exhibitor where nobody else is yet', async () => {
  const { members, secondLine } = await headerOf('VENDOR_USER-expo-quay-me', 'expo', ['me']);
  expect([members?.map(({ accountId }) => accountId), secondLine]).toEqual([['ada'], 'Ada Berg']);
});

/**
 * Needs the TestBed that headerOf has configured. Each subject keeps the last name it received,
 * and a chat that never got one gives an empty string.
 */
async function namesOf(...chatIds: readonly string[]): Promise<readonly string[]> {
  const names = chatIds.map((chatId) => {
    const name = new BehaviorSubject('');
    TestBed.inject(ChatNameService).name(ChatId.parse(chatId)).subscribe(name);
    return name;
  });
  // One wait serves all chats, as every name has been subscribed to before.
  await vi.advanceTimersByTimeAsync(1_000);
  return names.map(({ value }) => value);
}

it('names the exhibitor beside its visitor, with whom the user may have a chat of their own', async () => {
  // Called for its setup; the header itself is not used. No event is current, and the names below
  // carry no event.
  await headerOf('PAIR-ada-me');
  expect(await namesOf('VENDOR_USER-expo-quay-ada', 'PAIR-ada-me', 'VENDOR_USER-expo-quay-me')).toEqual([
    'Ada Berg · Quayline',
    'Ada Berg',
    'Quayline',
  ]);
});

it('tells apart the chats with one exhibitor at two events', async () => {
  await headerOf('PAIR-ada-me', 'forum');
  // With "forum" as the current event, its own chat needs no addition, while both chats at "expo"
  // end in the name of that event.
  expect(await namesOf('VENDOR_USER-expo-quay-me', 'VENDOR_USER-forum-quay-me', 'VENDOR_USER-expo-quay-ada')).toEqual([
    'Quayline · Expo',
    'Quayline',
    'Ada Berg · Quayline · Expo',
  ]);
});

it('tells apart the chats with exhibitors that can no longer be read', async () => {
  await headerOf('PAIR-ada-me', 'forum');
  // Without a record of the exhibitor, a general word takes the place of its name, and the member
  // Ada and the event are added to tell the chat from others.
  expect(await namesOf('VENDOR_USER-expo-left-me')).toEqual(['Exhibitor · Ada Berg · Expo']);
});
