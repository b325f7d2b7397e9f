/*
 * Tests `AccessViewModel` against stubbed services. `enter` queues the replies of `find`, starts a
 * way in, searches if there is a text, and returns the latest view. The mocks live outside it, so
 * a test can set up `post` before the call and read the recorded requests afterwards. They are
 * reset before each test, because queued replies and calls would otherwise carry over.
 */
import { TestBed } from '@angular/core/testing';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import type { AccessWay } from '@navigation/signin/access-dialog';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { FindRequest } from '@repositories/ticket/ticket-access.api';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { of } from 'rxjs';
import { SigninStore } from '../signin-store';
import { type AccessView, AccessViewModel } from './access.view-model';

const email = 'ada@sample.test';
/**
 * The visitor's `configId` makes the view model call `find` once at the start, before any search,
 * so a visitor who searches needs two replies.
 */
const [subscriber, visitor] = [{ orgId: 'expo' }, { orgId: 'expo', configId: 'taster' }];
/**
 * A count of 0 where a ticket is required ends in an error text. `open` differs in
 * `isTicketRequired` alone, and there an address gets a login link instead.
 */
const none = { resultType: 'TICKET_COUNT', isTicketRequired: true, nTickets: 0 };
const ticket = { orgId: 'expo', provider: 'MIVORA', ticketId: 'T1', isUsed: false };
const found = { resultType: 'TICKET_LIST', isTicketRequired: true, tickets: [ticket] };
const open = { ...none, isTicketRequired: false };

const [find, post, gotoLoginPassword, sendTicketListEmail] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];

beforeEach(() => {
  // Also drops return values, so the one for the ticket list has to be set again after it.
  vi.resetAllMocks();
  sendTicketListEmail.mockReturnValue(of({ success: true }));
});

/** Starts one of the ways, and then searches for the text, if there is one. */
async function enter(way: AccessWay, results: readonly object[], text?: string, isLoggedIn = false): Promise<AccessView> {
  // Replies are used up in the order of the calls. A call beyond the list gets undefined instead
  // of an observable and fails.
  for (const result of results) find.mockReturnValueOnce(of({ success: true, ...result }));
  // The link that the user came with. For a visitor, `start` replaces it with the 'entrance' link.
  let user: { readonly hyperlink?: Hyperlink } = { hyperlink: { token: 'content' } as Hyperlink };
  // The organisation's text says TICKET and the config says SUBSCRIPTION, so the wording in a view
  // tells which of them was read.
  const text$ = of({ loginOrgSubscription: LoginOrgSubscription.TICKET });
  const config = of({ loginOrgSubscription: LoginOrgSubscription.SUBSCRIPTION, url: '/go/taster' });
  TestBed.configureTestingModule({
    providers: [
      AccessViewModel,
      { provide: TicketAccessService, useValue: { find, sendTicketListEmail } },
      { provide: HttpApiCallService, useValue: { post } },
      { provide: LoginActionService, useValue: { client: () => ({ locale: 'DE_DE' }) } },
      { provide: LoginService, useValue: { isLoggedIn: () => isLoggedIn } },
      { provide: AccountService, useValue: { accountSoon: async () => ({ suggestConferenceCode: 'EXPO' }) } },
      { provide: LoginSigninLibRouteService, useValue: { gotoLoginPassword } },
      { provide: OrganizationService, useValue: { organizationModel: () => of({ isNormal: () => true, name: 'Expo' }) } },
      { provide: OrgTextService, useValue: { orgTextModel: () => text$ } },
      { provide: AnonConfigService, useValue: { orgAnonConfigModel: () => config } },
      { provide: MivoraInternalUrlToHyperlinkService, useValue: { hyperlink: async () => ({ token: 'entrance' }) } },
      {
        provide: SigninStore,
        useValue: {
          updateUser: (changes: object) => (user = { ...user, ...changes }),
          forgetRefusedLink: vi.fn(),
          // A getter, because `updateUser` puts a new object into `user`; a plain property would
          // go on showing the first link.
          get currentUser() {
            return user;
          },
        },
      },
    ],
  });
  const viewModel = TestBed.inject(AccessViewModel);
  let view!: AccessView;
  viewModel.view.subscribe((it) => (view = it));
  // A timer runs after the pending promise callbacks, and the stubs answer at once, so one turn is
  // enough for a whole chain of requests.
  const settled = () => new Promise((resolve) => setTimeout(resolve));
  viewModel.params.set(way);
  // The start has to finish before the search, or its 'SEARCH' page could replace the result and
  // the two could take each other's replies.
  await settled();
  if (text) viewModel.handle({ type: 'SEARCH', text });
  await settled();
  return view;
}

// The columns are the name, the way in, the replies of `find` in order, the text to search for and
// the expected view. Without a text there is no search by `enter`; the join code in the link is
// searched for by `start` itself.
it.each<[string, AccessWay, readonly object[], string | undefined, object]>([
  [
    'a wrong join code',
    {},
    [none],
    'nope',
    { page: 'SEARCH', error: 'There is no event with the code “nope”. Please check it, or ask the organisers.' },
  ],
  ['a join code that came with the link', { conferenceCode: 'EXPO' }, [found], undefined, { page: 'FOUND' }],
  [
    'an address without a ticket',
    subscriber,
    [none],
    email,
    { page: 'SEARCH', error: `No valid ticket found for ${email}. Please try again!` },
  ],
  ['the number of a ticket', subscriber, [{ ...found, isTicketRequired: false }], 'T1', { page: 'FOUND' }],
  ['a wrong number', subscriber, [open], 'T999', { page: 'SEARCH', error: 'No valid ticket found for T999. Please try again!' }],
  ['an address with tickets', subscriber, [{ ...none, nTickets: 2 }], email, { page: 'LIST_SENT', nTickets: 2 }],
  ['a proved address', subscriber, [found], email, { page: 'FOUND' }],
  ['a visitor who has a ticket already', visitor, [found], undefined, { page: 'FOUND' }],
  ['a visitor', visitor, [none], undefined, { page: 'SEARCH', text: 'Exclusive content for Expo. Sign in with valid subscription.' }],
  [
    'a visitor without a subscription',
    visitor,
    [none, none],
    email,
    { page: 'SEARCH', error: `No valid subscription found for ${email}. Please try again!` },
  ],
])('leads %s on', async (_, way, results, text, expected) => {
  // Page and search are merged into one flat object, so a row can expect an error and a page
  // together. `inProgress: false` proves that the action has ended.
  const { page, search } = await enter(way, results, text);
  expect({ ...search, ...page }).toMatchObject({ inProgress: false, ...expected });
});

// The first reply goes to the suggestion of own tickets, which is requested for logged-in users,
// and the second to the search.
it('says to users that a ticket they do not find may be for another address', async () => {
  const { search } = await enter({}, [none, none], 'T1005', true);
  expect(search.error).toContain('If the ticket is for another email address, log in with that address');
});

// T2 is used and drops out, so T1 alone remains. 'EXPO' comes from the stubbed account.
it('offers users the tickets that they have not used yet, and the code that was suggested to them', async () => {
  const used = { ...ticket, ticketId: 'T2', isUsed: true };
  const { own, suggestedCode } = await enter({}, [{ ...found, tickets: [used, ticket] }], undefined, true);
  expect(own).toEqual([expect.objectContaining({ ticket })]);
  expect(suggestedCode).toBe('EXPO');
});

// The module has to be reset between the two runs, as it cannot be configured again once something
// was injected, while `find` keeps the calls of both. Nobody is logged in, so no suggestion adds a
// call. `toEqual` ignores keys that are undefined, such as `orgId` in the first request.
it('finds by a join code only what can be used at once, and proves an address by the link that the user came with', async () => {
  await enter({}, [none], 'EXPO');
  TestBed.resetTestingModule();
  await enter(subscriber, [none], email);
  expect(find.mock.calls.map(([request]: readonly FindRequest[]) => request)).toEqual([
    { text: 'EXPO', onlyValidated: true },
    { text: email, orgId: 'expo', onlyValidated: false, authLink: 'content' },
  ]);
});

describe('where no ticket is needed', () => {
  // Picks the reply by the URL, so a test lists just the endpoints it expects; another one would
  // answer undefined and fail.
  const answer = (replies: Readonly<Record<string, object>>) => post.mockImplementation(({ url }) => of(replies[url]));
  const [sent, missing] = [{ success: true }, { success: false, reason: 'SendLoginLinkReason.NOT_FOUND' }];

  // The heading names a ticket because, without a `configId`, the subscription is read from the
  // organisation's text.
  it('sends a login link to an account, which opens what the user wanted to see', async () => {
    answer({ [authApi.sendLoginLink.url]: sent });
    const { page } = await enter(subscriber, [open], email);
    expect(page).toMatchObject({ page: 'LOGIN_SENT', heading: expect.stringContaining('We have found your ticket') });
    expect(post).toHaveBeenCalledExactlyOnceWith(authApi.sendLoginLink, { email, hyperlink: 'content' });
  });

  // Both `open` replies are needed, one for the start and one for the search. The first post is
  // the refused login link, which `slice(1)` skips; the other two are the registration link and
  // its repetition through `send`. They carry 'entrance', since `start` has replaced 'content'.
  it('sends a newcomer a link that makes the account and leads back into the event, also the next time', async () => {
    answer({ [authApi.sendLoginLink.url]: missing, [authApi.sendRegistrationLink.url]: sent });
    const { page } = await enter(visitor, [open, open], email);
    expect(page).toMatchObject({ page: 'LOGIN_SENT', heading: 'We have sent you an email!' });
    if (page.page === 'LOGIN_SENT') page.send().subscribe();
    const request = [authApi.sendRegistrationLink, { email, hyperlink: 'entrance', locale: 'DE_DE' }];
    expect(post.mock.calls.slice(1)).toEqual([request, request]);
  });

  // A refusal without a reason matches neither special case, so its message becomes the error.
  it('says why no e-mail was sent', async () => {
    answer({ [authApi.sendLoginLink.url]: { success: false, message: 'Not now' } });
    expect(await enter(subscriber, [open], email)).toMatchObject({ page: { page: 'SEARCH' }, search: { error: 'Not now' } });
  });

  // The route gets the whole hyperlink, where the requests get just its token.
  it('asks for the password of an account that gets no login links', async () => {
    answer({ [authApi.sendLoginLink.url]: { success: false, reason: 'SendLoginLinkReason.FORBIDDEN' } });
    await enter(subscriber, [open], email);
    expect(gotoLoginPassword).toHaveBeenCalledExactlyOnceWith(email, { token: 'content' });
  });
});
