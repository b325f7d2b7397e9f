/*
 * Checks what becomes of a ticket search whose link is refused. The mocked `find` refuses a
 * request with `authLink` and answers one without it, so a result other than the refusal shows
 * that the view model searched again without the link. What follows depends on that second answer,
 * on the user's profile in the event and on the login, which `open` takes as options. The newest
 * view is kept in a variable that the tests share.
 */
import { TestBed } from '@angular/core/testing';
import { encodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { LoginService } from '@core/session/login.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import { LoginBackRouteService } from '@navigation/signin/login-back-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import type { FindRequest } from '@repositories/ticket/ticket-access.api';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { UIRouter } from '@uirouter/angular';
import { of } from 'rxjs';
import { type SearchTicketResultView, SearchTicketResultViewModel } from './search-ticket-result.view-model';

describe('a link to tickets that is refused', () => {
  const email = 'nina@sample.test';
  // When the second answer is a mere count, the event is named nowhere else in the input, so the
  // expected `orgId` of `expo` must have been read from this link.
  const authLink = encodeHyperlink({ actionType: 'TICKET_SEARCH', email, orgId: 'expo' }, 'x'.repeat(43));
  const ticket = { orgId: 'expo', provider: 'MIVORA', ticketId: 'T1' };
  const [goto, sendTicketListEmail] = [vi.fn(), vi.fn()];
  let view: SearchTicketResultView;

  // By default the user has a full login but no profile in the event. The cast widens `false`, so
  // that a test can pass a profile object instead.
  async function open(reason: string, { withoutLink = {}, profile = false as object | false, isLoginFull = true } = {}) {
    // Answers by what the request holds and not by the order of the calls.
    const find = (request: FindRequest) => of(request.authLink ? { success: false, reason } : { success: true, ...withoutLink });
    TestBed.configureTestingModule({
      providers: [
        SearchTicketResultViewModel,
        { provide: UIRouter, useValue: { globals: { current: {}, params: { query: email, authLink } } } },
        { provide: TicketAccessService, useValue: { find, sendTicketListEmail } },
        { provide: OrgProfileService, useValue: { ownProfileSoon: async () => profile } },
        { provide: LoginService, useValue: { isLoginFull: () => isLoginFull } },
        { provide: InitialOrgMenuRouteService, useValue: { goto } },
        { provide: LoginSigninLibRouteService, useValue: {} },
        { provide: LoginBackRouteService, useValue: {} },
      ],
    });
    const viewModel = TestBed.inject(SearchTicketResultViewModel);
    viewModel.view.subscribe((it) => (view = it));
    // There are two ways to finish: a result, or a jump to the event, after which the status could
    // still be LOADING. Waiting for the status alone could then time out.
    await vi.waitFor(() => expect(view.result.status !== 'LOADING' || goto.mock.calls.length).toBeTruthy());
    return viewModel;
  }
  // A reset also drops unused `mockReturnValueOnce` answers, which clearing the calls would leave
  // for the next test.
  beforeEach(() => vi.resetAllMocks());

  const count = { resultType: 'TICKET_COUNT', nTickets: 2 };
  it.each(['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID'])('can be replaced by a new one to its address: %s', async (reason) => {
    const viewModel = await open(`FindOrgTicketReason.${reason}`, { withoutLink: count });
    // Serves both as the expected result and as the payload of SEND_LINK, since the event hands
    // back the link that the view showed.
    const link = { status: 'LINK_REFUSED', email, nTickets: 2, orgId: 'expo' } as const;
    expect(view.result).toEqual(link);
    // The first attempt fails and the second succeeds, so the test also sees that a retry removes
    // the old error. Both answers are synchronous, so the view can be checked right after each
    // event.
    sendTicketListEmail.mockReturnValueOnce(of({ success: false, message: 'Not now' })).mockReturnValueOnce(of({ success: true }));
    viewModel.handle({ type: 'SEND_LINK', link });
    expect(view.sending).toMatchObject({ isSent: false, error: 'Not now' });
    viewModel.handle({ type: 'SEND_LINK', link });
    expect(view.sending).toMatchObject({ isSent: true, error: undefined });
    expect(sendTicketListEmail).toHaveBeenLastCalledWith(email, 'expo');
  });

  it('is not needed by somebody who takes part in the event', async () => {
    // `isFirstRun: false` sends the user straight to the event, although the search without the
    // link found 2 tickets. With `true`, as in the next test, the user stays here.
    await open('FindOrgTicketReason.HYPERLINK_EXPIRED', { withoutLink: count, profile: { isFirstRun: false } });
    expect(goto).toHaveBeenCalledExactlyOnceWith('expo');
  });

  it('is not needed by who is logged in with the address', async () => {
    const tickets = { resultType: 'TICKET_LIST', tickets: [ticket] };
    await open('FindOrgTicketReason.HYPERLINK_EXPIRED', { withoutLink: tickets, profile: { isFirstRun: true } });
    // `authLink` has to be undefined, so that the refused link is not carried along with tickets
    // found without it.
    expect(view.result).toMatchObject({ status: 'FOUND', authLink: undefined, found: [{ ticket }] });
    expect(goto).not.toHaveBeenCalled();
  });

  it('leaves other failures as they are', async () => {
    // The search without the link would give 2 tickets here too, but FORBIDDEN does not concern an
    // expired or invalid link, so no new one is offered.
    await open('FindOrgTicketReason.FORBIDDEN', { withoutLink: count });
    expect(view.result.status).toBe('FAILED');
  });
});
