/*
 * Runs the use of an edit link against a canned reply of the backend and a fake page load, while
 * session, wanted place and whitelabel are the real services. `setUp` empties the storages, stores
 * a login if a `user` is given, and creates the service last. The tests then call `use` and
 * compare what was sent, which session is left and which address is loaded.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { encodeHyperlink, type HyperlinkAction } from '../hyperlinks/hyperlink.api';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { UseHyperlinkReason } from './auth.api';
import { OrgEditJwt } from './jwt';
import { encodeJwt } from './jwt.testing';
import { OrgEditLinkService } from './org-edit-link.service';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';
import { WhitelabelStoreService } from './whitelabel-store.service';

const action: HyperlinkAction = { actionType: 'ORG_EDIT', orgId: 'expo', accountId: 'ada' };
const link = { token: encodeHyperlink(action, 'x'.repeat(43)), action };
const edit = encodeJwt({ sub: 'edit', orgId: 'expo', accountId: 'ada', profileId: 'ada', editScope: ['tools'] });

function setUp(reply: object, user?: string) {
  localStorage.clear();
  sessionStorage.clear();
  sessionStorage.clear();
  const post = vi.fn(() => of(reply));
  const reload = { baseUrl: 'https://app.test/', replace: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: ReloadService, useValue: reload },
    ],
  });
  const session = TestBed.inject(AuthPersistenceService);
  // Without a `user` this stays undefined, and the service starts as for somebody who is not
  // logged in.
  const jwt = user && encodeJwt({ accountId: user, profileId: user, sessionId: 's' });
  if (jwt) session.setAuthStr(jwt);
  return { post, reload, session, jwt, service: TestBed.inject(OrgEditLinkService) };
}

describe('OrgEditLinkService', () => {
  it.each([
    [undefined, false],
    ['ada', true],
    ['bea', false],
  ])('starts to edit, and hands on the login of the addressee only: %s', async (user, isHandedOn) => {
    const { service, post, reload, session, jwt } = setUp({ success: true, jwt: edit, email: '' }, user);
    TestBed.inject(WhitelabelStoreService).setWhitelabel({ agencyId: 'fairs' });
    TestBed.inject(WantedPlaceService).remember('/org/expo/program/list');
    await service.use(link, 'ada');
    // `toEqual` ignores keys that are undefined, so the case without a user matches with or
    // without a `sessionId` key. For `bea`, the session id goes along, but not the token.
    expect(post.mock.calls).toEqual([[expect.anything(), { hyperlink: link.token, sessionId: user && 's', ...(isHandedOn && { jwt }) }]]);
    expect(session.getAuth()).toBeInstanceOf(OrgEditJwt);
    // This is the base address, not the program list remembered above, and it replaces the history
    // entry.
    expect(reload.replace).toHaveBeenCalledWith('https://app.test/');
    expect(TestBed.inject(WhitelabelStoreService).whitelabel).toEqual({ agencyId: 'fairs' });
  });

  it('keeps the login when the link has expired, and says so', async () => {
    const { service, session, jwt } = setUp({ success: false, reason: UseHyperlinkReason.HYPERLINK_EXPIRED }, 'bea');
    await expect(service.use(link, 'ada')).rejects.toThrow('This link has expired. Please ask the organisers for a new one.');
    // The refusal is thrown before the reply can reach the session, so the login is the same token
    // as before.
    expect(session.getAuth()?.encoded).toBe(jwt);
  });
});
