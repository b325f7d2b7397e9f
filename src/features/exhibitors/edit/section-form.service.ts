import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, first } from 'rxjs';
import type { VendorEditSection } from '../shared/profile/vendor-display-view';
import type { SectionData } from './section-dialog';
import { sections } from './sections';

/** Opens the form of a section, with the exhibitor as it is now. */
@Injectable({ providedIn: 'root' })
export class SectionFormService {
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);
  private readonly dialogs = inject(DialogService);

  open(id: OrgVendorId, section: VendorEditSection): void {
    combineLatest([this.vendors.vendorSource(id, true), this.organizations.organizationModel(id.orgId, true)])
      .pipe(first(([vendor, organization]) => !!vendor?.isNormal() && !!organization?.isNormal()))
      .subscribe(([vendorSource, organization]) => {
        const data = { vendorSource, organization } as SectionData;
        this.dialogs.open(sections[section], { coversPhone: true, data });
      });
  }
}
