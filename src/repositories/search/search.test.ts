/*
 * Runs the exhibitor and people searches against a store whose backend is one canned reply, and
 * checks both what they emit and which requests they send. `answerWith` has to come before the
 * first `TestBed.inject`, because it configures the providers. It records each call in the shared
 * `sent` array, which is emptied before every test.
 */
import { TestBed } from '@angular/core/testing';
import { FeatureService } from '@core/features/feature.service';
import { OrgCraftId, OrgProfileId, OrgSubMarkId, OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom, type Observable } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { vendorApi } from '../vendor/vendor.api';
import { OrgProfileSearchService } from './org-profile-search.service';
import { searchApi } from './search.api';
import { VendorSearchService } from './vendor-search.service';

describe('directory searches', () => {
  const sent: unknown[] = [];
  // The same reply goes to every call, whatever its URL. A test that causes two requests therefore
  // puts the fields for both in one object.
  const answerWith = (reply: object) =>
    TestBed.configureTestingModule({
      providers: provideStoreWith((call, request) => {
        sent.push([call.url, request]);
        return { success: true, ...reply };
      }),
    });
  const first = <T>(search: { start(query: object): Observable<T> }, query = {}) => firstValueFrom(search.start(query));

  // `splice` empties the array in place, so the closure in `answerWith` and the expectations keep
  // using the same one.
  beforeEach(() => sent.splice(0));

  it('find exhibitors, and what they can be narrowed by', async () => {
    // The one hit has a name, so it counts as a whole record and no second request for it follows.
    answerWith({
      results: [{ vendorId: 'v', mtime: 1, name: 'Quayline', score: 2 }],
      more: true,
      cursor: '1',
      subMarkConfig: [{ catalogId: 'c', subMarkConfigId: 's' }],
      craftConfig: [{ vendorRoleId: 'r', craftConfigId: 'k' }],
    });
    TestBed.inject(OrgAccessAuthorizationService).setAuth('org', { conferenceCode: 'FAIR' });
    const results = await first(TestBed.inject(VendorSearchService).searchBuilder('org', 'main'), { text: 'quay' });
    expect(results).toMatchObject({
      array: [{ vendor: { orgVendorId: OrgVendorId.make('org', 'v'), name: 'Quayline' }, score: 2 }],
      status: 'PARTIAL',
      offered: { subMarks: [OrgSubMarkId.make('org', 'c', 's')], crafts: [OrgCraftId.make('org', 'r', 'k')] },
    });
    expect(sent).toEqual([[searchApi.vendors.url, expect.objectContaining({ text: 'quay', auth: { conferenceCode: 'FAIR' } })]]);
  });

  // Only `b` arrives with a name, so one record of three is put in the store and the service then
  // reads by id. The second request names just `a` and `gone`, as `b` is already held. `gone`
  // drops out, and the scores 3 and 1 stay with their exhibitors.
  it('read the exhibitors whose ids alone are found', async () => {
    const whole = { vendorId: 'b', mtime: 1, name: 'Quayline', quota: {} };
    const read = {
      a: { success: true, model: { ...whole, vendorId: 'a', name: 'Bollardine' } },
      gone: { success: false, reason: 'NOT_FOUND' },
    };
    answerWith({
      results: [
        { vendorId: 'a', score: 3 },
        { vendorId: 'gone', score: 2 },
        { ...whole, score: 1 },
      ],
      vendorById: read,
    });
    const found = TestBed.inject(VendorSearchService).searchBuilder('org', 'main').start({});
    const { array } = await firstValueFrom(found.pipe(filter(({ status }) => status === 'COMPLETE')));
    expect(array.map(({ vendor, score }) => [vendor.name, score])).toEqual([
      ['Bollardine', 3],
      ['Quayline', 1],
    ]);
    expect(sent).toEqual([expect.anything(), [vendorApi.read.url, expect.objectContaining({ vendorIdList: ['a', 'gone'] })]]);
  });

  it.each([
    [false, '/api/v1/org/profile/search'],
    [true, '/api/v2/org/profile/search'],
  ])('find people, with the new search %s', async (isNew, url) => {
    // Cleared before and after, so that nothing stored in one case is still there in the next.
    localStorage.clear();
    answerWith({ profiles: [{ profileId: 'p', mtime: 1, firstName: 'Anna' }] });
    TestBed.inject(FeatureService).enableAll(isNew);
    const results = await first(TestBed.inject(OrgProfileSearchService).searchBuilder('org', 'main'));
    localStorage.clear();
    expect(results).toMatchObject({ array: [{ orgProfileId: OrgProfileId.make('org', 'p'), firstName: 'Anna' }], status: 'COMPLETE' });
    expect(sent).toEqual([[url, expect.anything()]]);
  });
});
