/*
 * Sets the way into an event against stubbed repositories: joining, then ending the first run,
 * then opening the event. The stubs are shared by the tests and get their successful answers anew
 * before each, so a test replaces only the answer it is about. Failures are looked for in two
 * places, the rejected promise and the error popup.
 */
import { TestBed } from '@angular/core/testing';
import { HyperlinkError } from '@core/hyperlinks/hyperlink-error';
import { AccountService } from '@repositories/account/account.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import type { MockInstance } from 'vitest';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { OnboardLibRouteService } from './onboard-lib-route.service';

describe('the way into an event', () => {
  const [join, update, goto, goHome] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  let showErrorPopup: MockInstance;

  beforeEach(() => {
    // Drops the recorded calls as well as the answers of the test before; otherwise the "exactly
    // once" checks would count calls across tests.
    vi.resetAllMocks();
    join.mockReturnValue(of({ success: true }));
    // Two values on purpose: a caller that acts on the first one would take the loading state for
    // the result.
    update.mockReturnValue(of({ status: 'LOADING' }, { status: 'SUCCESS' }));
    TestBed.configureTestingModule({
      providers: [
        { provide: OrgProfileService, useValue: { join } },
        { provide: OrganizationService, useValue: { authorized: () => of({ success: true }) } },
        { provide: AccountService, useValue: { update } },
        { provide: InitialOrgMenuRouteService, useValue: { goto } },
        { provide: LoginDependentHomeRouteService, useValue: { goHome } },
      ],
    });
    // Injecting creates the test module, so this has to follow its configuration.
    showErrorPopup = vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockResolvedValue();
  });

  it('joins, ends the first run, and opens the event', async () => {
    const auth = { orgId: 'expo', hyperlink: 'token' };
    await TestBed.inject(OnboardLibRouteService).gotoStartJoinOrgAuth('expo', auth);
    expect(join).toHaveBeenCalledExactlyOnceWith('expo', auth);
    expect(update).toHaveBeenCalledExactlyOnceWith({ isFirstRunComplete: true });
    expect(goto).toHaveBeenCalledExactlyOnceWith('expo');
  });

  it.each([
    ['JoinOrganizationReason.FORBIDDEN', 'You need an invitation or a ticket of your own for this event.'],
    ['JoinOrganizationReason.HYPERLINK_EXPIRED', 'Link expired.'],
    [undefined, 'Network connection failed'],
  ])('says why somebody does not get in: %s', async (reason, text) => {
    // In the row without a reason, the text serves as the server's message and as the expected
    // one.
    join.mockReturnValue(of({ success: false, reason, message: reason ? undefined : text }));
    await expect(TestBed.inject(OnboardLibRouteService).gotoStartOrganization('expo')).rejects.toEqual(new HyperlinkError(text));
    expect(update).not.toHaveBeenCalled();
    expect(goto).not.toHaveBeenCalled();

    await TestBed.inject(OnboardLibRouteService).gotoEditProfile('expo');
    // "Exactly once" covers the rejected start above too: it may not have shown a popup of its
    // own.
    expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith(text);
  });

  it('lets the user in when the end of the first run cannot be kept, and says so', async () => {
    // Joining still succeeds here, so only the last step before the event opens is refused.
    update.mockReturnValue(of({ status: 'ERROR', message: 'Not now' }));
    await TestBed.inject(OnboardLibRouteService).gotoStartOrganization('expo');
    expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('Not now');
    expect(goto).toHaveBeenCalled();
  });
});
