import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { ScreenService } from './screen.service';

/** Opens the form in which an exhibitor's admins, and those who were sent an edit link, edit its page. */
@Injectable({ providedIn: 'root' })
export class FormEditVendorLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoEdit({ orgId, vendorId }: OrgVendorId): Promise<void> {
    return this.screens.goTo('ngx-form.exhibitor', { orgId, vendorId });
  }
}
