import { TestBed } from '@angular/core/testing';
import { MatDialogRef } from '@angular/material/dialog';
import { OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { creditApi } from '@repositories/credit/credit.api';
import { organizationApi } from '@repositories/organization/organization.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { filter, firstValueFrom } from 'rxjs';
import { VendorRatingDialogViewModel } from './vendor-rating-dialog.view-model';

/** The dialog for an exhibitor of which the backend has this answer, and these answers about the credit in turn. */
function open(quay: object, credits: object[]): VendorRatingDialogViewModel {
  const answers: Readonly<Record<string, () => object>> = {
    [creditApi.read.url]: () => credits.shift()!,
    [organizationApi.read.url]: () => ({
      success: true,
      organizationById: { expo: { success: true, model: { orgId: 'expo', mtime: 1, vendorRating: { limit: 9 } } } },
    }),
    [vendorApi.read.url]: () => ({ success: true, vendorById: { quay } }),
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
  return viewModel;
}

const credit = { success: true, credit: { mtime: 1, voteVendor: { remaining: 7 } } };

it('asks again for the credit that could not be loaded', async () => {
  const quay = { success: true, model: { vendorId: 'quay', mtime: 1, quota: {} } };
  const viewModel = open(quay, [{ success: false, reason: 'FORBIDDEN' }, credit]);
  await firstValueFrom(viewModel.view.pipe(filter(({ hasFailed }) => hasFailed)));
  viewModel.handle({ type: 'RETRY' });
  const { rating } = await firstValueFrom(viewModel.view.pipe(filter((it) => !!it.rating)));
  expect(rating?.maxRating).toBe(7);
});

it('tells an exhibitor that is gone from a credit that could not be loaded', async () => {
  const { view } = open({ success: false, reason: 'NOT_FOUND' }, [credit]);
  const { absence } = await firstValueFrom(view.pipe(filter((it) => it.absence !== 'LOADING')));
  expect(absence).toBe('MISSING');
});
