/*
 * Makes sure that the exhibitors found for one person do not show up for the next, even before the
 * backend has answered.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { firstValueFrom, NEVER } from 'rxjs';
import { StaffOfVendorsService } from './staff-of-vendors.service';

it('never shows the exhibitors of one person as those of another', async () => {
  const vendors = [{ vendorId: 'quay', mtime: 1, name: 'Quayline' }];
  TestBed.configureTestingModule({ providers: provideStoreWith(() => ({ success: true, vendors })) });
  const vendorsOf = async (profileId: string) => {
    const { array } = await firstValueFrom(TestBed.inject(StaffOfVendorsService).staffOfVendors(OrgProfileId.make('expo', profileId)));
    return array.map(({ name }) => name);
  };
  expect(await vendorsOf('vera')).toEqual(['Quayline']);
  // From here on requests stay unanswered, so the next result can come only from what is already
  // in the store. A search shared between people would still hold Quayline.
  vi.spyOn(TestBed.inject(HttpApiCallService), 'post').mockReturnValue(NEVER);
  expect(await vendorsOf('ben')).toEqual([]);
});
