import { TestBed } from '@angular/core/testing';
import { MatDialogRef } from '@angular/material/dialog';
import { OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { creditApi } from '@repositories/credit/credit.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { filter, firstValueFrom } from 'rxjs';
import { VendorRatingDialogViewModel } from './vendor-rating-dialog.view-model';

it('asks again for the credit that could not be loaded', async () => {
  const credits: object[] = [
    { success: false, reason: 'FORBIDDEN' },
    { success: true, credit: { mtime: 1, voteVendor: { remaining: 7 } } },
  ];
  const answers: Readonly<Record<string, () => object>> = {
    [creditApi.read.url]: () => credits.shift()!,
    [organizationApi.read.url]: () => ({
      success: true,
      organizationById: { expo: { success: true, model: { orgId: 'expo', mtime: 1, vendorRating: { limit: 9 } } } },
    }),
    [vendorApi.read.url]: () => ({
      success: true,
      vendorById: { quay: { success: true, model: { vendorId: 'quay', mtime: 1, quota: {} } } },
    }),
  };
  TestBed.configureTestingModule({
    providers: [
      VendorRatingDialogViewModel,
      provideStoreWith(({ url }) => answers[url]?.() ?? { success: false }),
      { provide: MatDialogRef, useValue: {} },
    ],
  });
  const viewModel = TestBed.inject(VendorRatingDialogViewModel);
  viewModel.params.set({ orgVendorId: OrgVendorId.make('expo', 'quay') });
  await firstValueFrom(viewModel.view.pipe(filter(({ hasFailed }) => hasFailed)));
  viewModel.handle({ type: 'RETRY' });
  const { rating } = await firstValueFrom(viewModel.view.pipe(filter((it) => !!it.rating)));
  expect(rating?.maxRating).toBe(7);
});
