/*
 * Runs VendorFormViewModel against a fake store whose one answer function replies by endpoint
 * address, and watches the tables in the form's source pass through three states: undefined before
 * any connection, null after a failed read, and a list of names after a successful one. The test
 * emits the connection events by hand, so it decides when the tables are read.
 */
import { TestBed } from '@angular/core/testing';
import { OrgVendorId } from '@core/ids/org-ids';
import { OnlineFacade } from '@core/requests/online.facade';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { organizationApi } from '@repositories/organization/organization.api';
import { spotApi } from '@repositories/spot/spot.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { Subject } from 'rxjs';
import { VendorFormViewModel } from './vendor-form.view-model';

it('claims nothing of an exhibitor’s tables before they are read, and reads them again after an outage', async () => {
  let isAway = true;
  const model = { orgId: 'expo', vendorId: 'aqua', mtime: 1, nameSource: {}, quota: {} };
  const answer = ({ url }: { readonly url: string }) => {
    if (url === organizationApi.read.url) return { success: true, organizationById: { expo: { success: true, model } } };
    if (url === vendorApi.readSource.url) return { success: true, vendorById: { aqua: { success: true, model } } };
    // Endpoints not handled above fail throughout, and the tables fail while isAway is set. The
    // form still has to get its source.
    if (url !== spotApi.owned.url || isAway) return { success: false };
    return {
      success: true,
      models: [
        { name: 'Table 1', owners: [{ isVip: true }] },
        { name: 'Bench', owners: [{ isVip: false }] },
      ],
    };
  };
  const connectedAt = new Subject<Date>();
  TestBed.configureTestingModule({
    providers: [provideStoreWith(answer as never), { provide: OnlineFacade, useValue: { connectedAt } }, VendorFormViewModel],
  });
  const viewModel = TestBed.inject(VendorFormViewModel);
  viewModel.params.set({ orgId: 'expo', orgVendorId: OrgVendorId.make('expo', 'aqua') });
  viewModel.view.subscribe();
  await vi.waitFor(() => expect(viewModel.form.source).toBeDefined());
  const shown = () => viewModel.form.source!.tables;
  expect(shown()).toBeUndefined();
  // The next line does not wait, so the reply must come through synchronously.
  connectedAt.next(new Date());
  expect(shown()).toBeNull();
  isAway = false;
  connectedAt.next(new Date());
  // Bench is left out because none of its owners is VIP.
  expect(shown()).toEqual(['Table 1']);
});
