/*
 * Checks how the JSON of an edition becomes a model, and how `WhitelabelConfigService` picks an
 * edition and judges events and accounts by it. Calling `start` builds a new injector and so plays
 * a new page load, while a saved edition outlives it. That is how a test can save with one service
 * and look at the result in the next.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { LoginVia } from '@core/session/login-via.api';
import { WhitelabelStoreService } from '@core/session/whitelabel-store.service';
import { readAccount } from '../account/account-model';
import { WhitelabelConfigService } from './whitelabel-config.service';
import { whitelabelModel } from './whitelabel-model';

const deployment = { fallbackConferenceCodes: { townway: 'EXPO' }, alwaysAllowedOrgIds: ['welcome'] };

it.each([
  [{}, { switcherPosition: 'RIGHT', loginVia: LoginVia.PASSWORD, loginButton: '', backgroundIsLight: true, conferenceCode: undefined }],
  [
    { switcherIsLeft: true, backgroundColor: '' },
    { switcherPosition: 'LEFT', backgroundColor: undefined, backgroundIsLight: true },
  ],
  [
    { backgroundColor: '#102030', privacyPolicyUrl: '  ' },
    { backgroundIsLight: false, privacyPolicyUrl: undefined },
  ],
  [{ loginVia: 'HARBOUR' }, { loginVia: 'LoginVia.HARBOUR' }],
  [{ agencyId: 'townway', conferenceCode: '' }, { conferenceCode: 'EXPO' }],
  [{ agencyId: 'townway', conferenceCode: 'FAIR' }, { conferenceCode: 'FAIR' }],
])('reads the edition %o', (json, expected) => {
  // `toMatchObject` ignores keys that a row does not list, so a row names just the fields it is
  // about.
  expect(whitelabelModel(json, deployment)).toMatchObject(expected);
});

describe('WhitelabelConfigService', () => {
  const saved = { agencyId: 'saved', mtime: 1 };
  // Plays a page load; `builtIn` is the edition that the page itself brings along.
  const start = (builtIn?: object) => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [{ provide: APP_CONFIG, useValue: { whitelabel: builtIn, deployment } }],
    });
    return TestBed.inject(WhitelabelConfigService);
  };
  // An edition left over from one test would otherwise be picked up by the next.
  beforeEach(() => localStorage.clear());

  it('takes the edition of the page, else that of the last login, and keeps it for the page load', () => {
    const service = start();
    service.saveForNextLoad(saved);
    // Saving leaves the running service as it is; the edition counts from the next start.
    expect(service.agencyId).toBeUndefined();
    expect(start().agencyId).toBe('saved');
    expect(start({ agencyId: 'built-in' }).agencyId).toBe('built-in');
    // Saving without an edition removes the stored one.
    start().saveForNextLoad();
    expect(start().whitelabel).toBeUndefined();
  });

  it('stands for the app with its name or logo, if it has either', () => {
    // A way to log in does not make a brand by itself.
    expect(start({ agencyId: 'quayside', loginVia: 'QUAYSIDE_ID' }).brand).toBeUndefined();
    expect(start({ agencyId: 'quayside', logo: '/logo.svg' }).brand).toMatchObject({ logo: '/logo.svg' });
  });

  it('runs as the general edition when the saved one cannot be read', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    // The cast lets numbers pass as texts. A number has no `trim`, so reading it as an address
    // throws.
    TestBed.inject(WhitelabelStoreService).setWhitelabel({ ...saved, loginHelp: 1, privacyPolicyUrl: 1 } as typeof saved);
    expect(start().whitelabel).toBeUndefined();
    expect(error).toHaveBeenCalledWith('initializing whitelabel data failed:', expect.anything());
  });

  it.each([
    { agencies: ['saved', 'other'], expected: true },
    { agencies: ['other'], expected: false },
    { agencies: ['other'], orgId: 'welcome', expected: true },
  ])('shows an event of $agencies: $expected', ({ agencies, orgId = 'expo', expected }) => {
    // Without an edition, no event is held back. With one, the event needs its agency, or an
    // organization from `alwaysAllowedOrgIds` such as 'welcome'.
    expect(start().isAllowedOrg({ orgId, agencies })).toBe(true);
    expect(start(saved).isAllowedOrg({ orgId, agencies })).toBe(expected);
  });

  it.each([
    { isFirstRunComplete: false, whitelabel: { isCompatible: false }, expected: true },
    { whitelabel: { isCompatible: false }, expected: false },
    { whitelabel: { isCompatible: true }, expected: true },
    { whitelabel: { isCompatible: true, agencies: ['other'] }, expected: false },
    { whitelabel: { isCompatible: true, agencies: ['other', 'saved'] }, expected: true },
    { expected: true },
  ])('fits the account %o', ({ expected, ...json }) => {
    // The row is spread last, so its `isFirstRunComplete: false` beats the default. That alone
    // separates the first two rows: the same incompatible account still fits until its first run
    // is complete.
    const account = readAccount({ isFirstRunComplete: true, ...json }, '');
    expect(start().isCompatibleWith(account)).toBe(true);
    expect(start(saved).isCompatibleWith(account)).toBe(expected);
  });
});
