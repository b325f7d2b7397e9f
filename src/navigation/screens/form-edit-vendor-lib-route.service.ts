import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { OrgVendorId } from '@core/ids/org-ids';

/** Opens the form in which an exhibitor's admins, and those who were sent an edit link, edit its page. */
@Injectable({ providedIn: 'root' })
export class FormEditVendorLibRouteService {
  private readonly router = inject(Router);

  /** `section` is a part of the page whose own form opens too, but not again when the page is reloaded. */
  async gotoEdit({ orgId, vendorId }: OrgVendorId, section?: string): Promise<void> {
    await this.router.navigate(['/ngx-form/exhibitor', orgId, vendorId], { info: { section } });
  }
}
