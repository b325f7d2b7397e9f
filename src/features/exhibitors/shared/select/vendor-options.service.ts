import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { VendorSearchService } from '@repositories/search/vendor-search.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { type OptionSource, readOptions, searchedOptions, type SelectOption } from '@ui-kit/controls/paged-select/option-source';
import { map } from 'rxjs';

/** Offers the exhibitors and sponsors of an event. */
@Injectable({ providedIn: 'root' })
export class VendorOptionsService {
  private readonly searches = inject(VendorSearchService);
  private readonly vendors = inject(VendorService);

  /** Controls of the same name share their search. */
  options(orgId: string, name: string): OptionSource<OrgVendorId> {
    return {
      ...searchedOptions(this.searches.searchBuilder(orgId, name), { limit: 50 }, ({ vendor }) => optionOf(vendor)),
      read: (ids) => this.vendors.vendorProjectionArray(ids, true).pipe(map(readOptions(optionOf))),
    };
  }
}

function optionOf({ orgVendorId, name }: VendorProjection): SelectOption<OrgVendorId> {
  return { id: orgVendorId, label: name };
}
