/*
 * Tests how a search turns the reply of `find` into a change of screen, an e-mail or an error
 * text. The helper `search` builds the view model with stubs, sends one SEARCH event and returns
 * the first view after it. The mocks are shared by the tests.
 */
import { TestBed } from '@angular/core/testing';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { firstValueFrom, of } from 'rxjs';
import { SigninStore } from '../signin-store';
import { TicketSearchViewModel } from './ticket-search.view-model';

describe('the search for tickets', () => {
  const [find, sendTicketListEmail] = [vi.fn(), vi.fn()];
  const [gotoSearchTicketResults, gotoResendTicketListEmail, forgetRefusedLink] = [vi.fn(), vi.fn(), vi.fn()];
  const hyperlink = { token: 'token' };

  function search(text: string) {
    TestBed.configureTestingModule({
      providers: [
        TicketSearchViewModel,
        { provide: TicketAccessService, useValue: { find, sendTicketListEmail } },
        { provide: LoginSigninLibRouteService, useValue: { gotoSearchTicketResults, gotoResendTicketListEmail } },
        { provide: SigninStore, useValue: { currentUser: { hyperlink }, forgetRefusedLink, updateUser: vi.fn() } },
      ],
    });
    const viewModel = TestBed.inject(TicketSearchViewModel);
    viewModel.handle({ type: 'SEARCH', text });
    // The stubs answer synchronously, so the first view read here already holds the outcome and
    // `inProgress` is false again.
    return firstValueFrom(viewModel.view);
  }

  // The reset drops return values too, so each test has to set up `find` itself.
  beforeEach(() => vi.resetAllMocks());

  // A count of 0 belongs in this table because there is nothing to send: the view model opens the
  // results, as it does for a list.
  it.each([
    { resultType: 'TICKET_LIST', tickets: [] },
    { resultType: 'TICKET_COUNT', nTickets: 0 },
    { resultType: 'CONFERENCE_CODE', orgId: 'expo', conferenceCode: 'EXPO' },
  ])('shows the result: $resultType', async (result) => {
    find.mockReturnValue(of({ success: true, ...result }));
    expect(await search('expo')).toMatchObject({ inProgress: false, error: undefined });
    expect(find).toHaveBeenCalledExactlyOnceWith({ text: 'expo', authLink: 'token' });
    expect(gotoSearchTicketResults).toHaveBeenCalledExactlyOnceWith('expo', hyperlink);
    expect(sendTicketListEmail).not.toHaveBeenCalled();
  });

  it('goes on to the next screen only when the e-mail has been sent', async () => {
    find.mockReturnValue(of({ success: true, resultType: 'TICKET_COUNT', nTickets: 3 }));
    // Two queued replies for two searches: the first fails and must not change the screen, the
    // second succeeds and opens the next one with the count 3.
    sendTicketListEmail.mockReturnValueOnce(of({ success: false, message: 'Not now' })).mockReturnValueOnce(of({ success: true }));
    expect(await search('a@b.test')).toMatchObject({ inProgress: false, error: 'Not now' });
    expect(gotoResendTicketListEmail).not.toHaveBeenCalled();
    // Injects the instance that `search` has created. A second call of `search` would configure
    // TestBed after its first use, which it refuses with an error.
    TestBed.inject(TicketSearchViewModel).handle({ type: 'SEARCH', text: 'a@b.test' });
    expect(gotoResendTicketListEmail).toHaveBeenCalledExactlyOnceWith('a@b.test', 3);
  });

  it('forgets a link that has expired, so that the next search can succeed', async () => {
    find.mockReturnValue(of({ success: false, reason: 'FindOrgTicketReason.HYPERLINK_EXPIRED' }));
    expect(await search('a@b.test')).toMatchObject({ inProgress: false, error: 'Link expired.' });
    expect(forgetRefusedLink).toHaveBeenCalledExactlyOnceWith('FindOrgTicketReason.HYPERLINK_EXPIRED');
  });
});
