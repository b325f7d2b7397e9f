/*
 * Checks how VendorService turns stored JSON into models and which request bodies its changes
 * send. Records enter the store directly through `put`, while every request is recorded and
 * answered with a failure, so no model here depends on a reply. The signed-in user is the `claims`
 * variable, which tests set before they call the service, because both the quota flags and the
 * edit author depend on the session.
 */
import { TestBed } from '@angular/core/testing';
import { OrgCatalogId, OrgVendorId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { TokenClaims } from '@core/session/claims.api';
import { makeJwt } from '@core/session/jwt';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstValueFrom } from 'rxjs';
import { VendorRole } from '../organization/vendor-role';
import type { VendorJson } from './vendor.api';
import { type VendorModel, VendorService } from './vendor.service';

describe('VendorService', () => {
  const id = OrgVendorId.make('expo', 'a');
  let claims: Partial<TokenClaims> | undefined;
  let requests: object[];
  let vendors: VendorService;
  // The default `quota` matters: without one the service builds no model, and there would be
  // nothing to return.
  const put = (json: Partial<VendorJson>) => vendors.put('expo', [{ vendorId: 'a', mtime: 1, quota: {}, ...json }], {})[0] as VendorModel;

  beforeEach(() => {
    [claims, requests] = [undefined, []];
    // Reads the variable at each call, so a test can change the user after the module has been
    // configured.
    const getAuth = () => claims && makeJwt(encodeJwt(claims));
    const answer = (_: unknown, request: object) => {
      requests.push(request);
      return { success: false };
    };
    TestBed.configureTestingModule({
      providers: [...provideStoreWith(answer), { provide: AuthPersistenceService, useValue: { getAuth, getEmail: () => undefined } }],
    });
    vendors = TestBed.inject(VendorService);
  });

  const account = { scope: ['LOGIN'], accountId: 'a', profileId: 'a' };
  const visitor = { sub: 'anon', scope: ['ORG_ANON'], orgId: 'expo' };
  // The columns stand for nobody signed in, an account and an anonymous visitor of the event. Even
  // the widest access stays closed to somebody without any token.
  it.each([
    ['NONE', [false, false, false]],
    ['REGISTERED_USERS', [false, true, false]],
    ['ANONYMOUS_USERS', [false, false, true]],
    ['REGISTERED_AND_ANONYMOUS_USERS', [false, true, true]],
  ] as const)('opens chats and calls to %s', (access, expected) => {
    const quotas = [undefined, account, visitor].map((user) => {
      claims = user;
      return put({ quota: { vendorChat: access, directCallV2: access } }).quota;
    });
    expect(quotas.map((it) => it.isVendorChatEnabled)).toEqual(expected);
    expect(quotas.map((it) => it.isDirectCallEnabled)).toEqual(expected);
  });

  it('reads what the package shows of visitors', () => {
    const { quota } = put({ quota: { dashboardV2: { isAggregatedAnalyticsEnabled: true }, visitors: true } });
    expect(quota).toMatchObject({ isAggregatedAnalyticsEnabled: true, isPersonalizedAnalyticsEnabled: false, visitors: true });
  });

  // A missing list stays undefined and an empty one stays empty, so callers can tell the two
  // apart.
  it('knows limits from a package without any', () => {
    expect(put({}).quota).toMatchObject({ products: undefined, markLimits: undefined });
    const orgCatalogId = OrgCatalogId.make('expo', 'goods');
    const limits = { products: [], markLimits: [{ catalogId: 'goods', limit: 3 }] };
    expect(put({ quota: limits }).quota).toMatchObject({ products: [], markLimits: [{ orgCatalogId, limit: 3 }] });
  });

  // A sponsor that is also an exhibitor has both roles, with sponsor first and primary.
  it.each([
    [{ vendor: 'standard' }, VendorRole.EXHIBITOR, [VendorRole.EXHIBITOR]],
    [{ vendor: 'standard', sponsor: 'gold' }, VendorRole.SPONSOR, [VendorRole.SPONSOR, VendorRole.EXHIBITOR]],
    [{ hasVipSpot: true, vendor: '' }, VendorRole.NETWORKING_TABLE, [VendorRole.NETWORKING_TABLE]],
  ])('takes %j as its roles', (json, primaryRole, roles) => {
    const vendor = put(json);
    expect([vendor.primaryRole, vendor.roles.toArray()]).toEqual([primaryRole, roles]);
  });

  it.each([
    ['update', true, false],
    ['update', false, true],
    ['updateAsOrganiser', true, true],
  ] as const)(
    'says on whose behalf %s changes a page; for one of its admins (%s), as an organiser: %s',
    (update, iAmAdmin, isOrganiser) => {
      claims = account;
      // Has to come before the change, since `update` looks up `iAmAdmin` in the stored record. An
      // admin of the page acts as such and any other account as an organiser; `updateAsOrganiser`
      // ignores the flag.
      put({ iAmAdmin });
      vendors[update](id, { website: 'quay.test' });
      expect(requests[0]).toMatchObject({ website: 'quay.test', editAuthor: { accountId: 'a', isOrganiser } });
    },
  );

  it('rates in whole percent, and joins the lead list without a rating', async () => {
    // 0.426 becomes 42.6 and is rounded to 43. The failed replies arrive as values, not as errors,
    // so waiting for all three does not reject.
    await Promise.all([vendors.setRating(id, 0.426), vendors.setRating(id, 1), vendors.leadList(id, true)].map((it) => firstValueFrom(it)));
    const address = { orgId: 'expo', vendorId: 'a' };
    expect(requests).toEqual([
      { ...address, rating: 43 },
      { ...address, rating: 100 },
      { ...address, isInLeadList: true },
    ]);
  });
});
