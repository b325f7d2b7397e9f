/*
 * Loads the vCard code only when a contact is shared, and gets its service from the stored
 * injector, as `inject` does not work after an `await`.
 */
import { inject, Injectable, Injector } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';

/** Shares people with the address book of the device. */
@Injectable({ providedIn: 'root' })
export class VcfLibService {
  private readonly injector = inject(Injector);

  async shareContact(orgProfileId: OrgProfileId): Promise<void> {
    const { VcfImplementationService } = await import('./vcf-implementation.service');
    return this.injector.get(VcfImplementationService).shareContact(orgProfileId);
  }
}
